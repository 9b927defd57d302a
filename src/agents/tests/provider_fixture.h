#pragma once

#include <QFile>
#include <QTemporaryDir>

#include "agents/providers/coding_agent.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "testing/user_programs.h"

namespace vebo {

/// Not even a process that has ended and waits for whoever inherited it.
inline bool isAlive(const QString &process) {
    // The state follows the program's name, which stands in parentheses, and Z marks a zombie. For
    // a process that is gone there is no file, so opening fails and it counts as not alive.
    QFile file("/proc/" + process + "/stat");
    return file.open(QFile::ReadOnly) && !file.readAll().contains(") Z ");
}

/// An event in a few words.
struct Shown {
    // A missing session shows as "-", here and in the other events, so "started -" differs from a
    // session with an empty name.
    QString operator()(const ai::Started &started) const {
        return "started " + started.sessionID.value_or("-");
    }
    QString operator()(const ai::TextDelta &) const { return "…"; }
    QString operator()(const ai::StreamText &text) const { return "so far " + text.text; }
    QString operator()(const ai::Text &text) const { return "text " + text.text; }
    QString operator()(const ai::Tool &tool) const { return tool.name + ' ' + tool.detail; }
    QString operator()(const ai::ToolEnd &) const { return "tool ends"; }
    QString operator()(const ai::Note &note) const { return "note " + note.text; }
    QString operator()(const PermissionRequest &request) const {
        return "asks " + request.toolName + ' ' + request.summary +
               (request.retryRule ? " again with " + *request.retryRule : "");
    }
    QString operator()(const ai::Answer &answer) const {
        return "answers " + answer.text.value_or("-");
    }
    QString operator()(const ai::Finished &finished) const {
        return "finished " + finished.result.value_or("-") + ' ' + finished.sessionID.value_or("-");
    }
    QString operator()(const ai::Failed &failed) const { return "failed " + failed.message; }
    QString operator()(const JobUsage &usage) const {
        return QString("used %1+%2").arg(usage.inputTokens).arg(usage.outputTokens);
    }
    QString operator()(const UsageLimit &) const { return "limit"; }
};

/// A provider whose program is its stand-in, going on with the session "S".
template <AITarget agent>
class ProviderTest : public testing::Test {
protected:
    explicit ProviderTest(const QString &program) {
        UserPrograms::installAgent(program);
        options.cwd = folder.path();
        options.resumeID = "S";
    }

    /// Has the stand-in do the steps of a script.
    Result<> start(const QString &script) {
        // The script is the inside of an object; the braces are added here.
        const auto started =
            runTask(provider('{' + script + '}', options, [this](const AIEvent &event) {
                const QString text = std::visit(Shown(), event);
                // Neighbouring deltas fold into one "…", because how a text is split into pieces
                // is not fixed. On an empty list the index is -1, for which value() returns an
                // empty string.
                if (text != "…" || events.value(events.size() - 1) != "…")
                    events.append(text);
                if (const auto *asked = std::get_if<PermissionRequest>(&event))
                    request = *asked;
                // Drops the fixture's hold on the run while its event is still being delivered, as
                // a receiver may do. An event never has the index variant_npos unless it is
                // valueless, so by default nothing is dropped.
                if (event.index() == endsAt)
                    run.reset();
            }));
        // A failed start is passed on and leaves the earlier run in place.
        if (!started)
            return std::unexpected(started.error());
        run = *started;
        return {};
    }
    bool waitFor(const QString &event) {
        return waitUntil([&] { return events.contains(event); });
    }
    bool waitForTheEnd() {
        return waitUntil([this] {
            return std::ranges::any_of(events, [](const QString &event) {
                return event.startsWith("finished") || event.startsWith("failed");
            });
        });
    }

    /// All that is told of a script that needs no answer.
    QStringList eventsOf(const QString &script) {
        // Lines of an earlier script would otherwise satisfy the wait for the end at once.
        events.clear();
        // The list is returned only after the run has ended, so events behind "finished" or
        // "failed" are in it too. If the start fails or no end comes, it holds what was told until
        // then.
        if (start(script) && waitForTheEnd())
            runTask(run->ended());
        return events;
    }

    QTemporaryDir folder;
    // Declared before the provider, which is made with it: members are initialised in this order.
    ManualClock clock;
    AIProvider provider = makeProvider<agent>(clock);
    RunOptions options;
    std::shared_ptr<AIRun> run;
    QStringList events;
    PermissionRequest request;
    size_t endsAt = std::variant_npos; ///< the event at which the receiver lets go of the run
};

} // namespace vebo
