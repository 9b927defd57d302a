#include "agents/providers/claude/claude_code_provider.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "testing/stand_in.h"
#include "testing/user_programs.h"

using namespace vebo;

namespace {

/// Not even a process that has ended and waits for whoever inherited it.
bool isAlive(const QString &process) {
    QFile file("/proc/" + process + "/stat");
    return file.open(QFile::ReadOnly) && !file.readAll().contains(") Z ");
}

struct Shown {
    QString operator()(const ai::Started &started) const {
        return "started " + started.sessionID.value_or("-");
    }
    QString operator()(const ai::TextDelta &) const { return "…"; }
    QString operator()(const ai::StreamText &text) const { return "so far " + text.text; }
    QString operator()(const ai::Text &text) const { return "text " + text.text; }
    QString operator()(const ai::Tool &tool) const { return tool.name + ' ' + tool.detail; }
    QString operator()(const ai::Note &note) const { return "note " + note.text; }
    QString operator()(const PermissionRequest &request) const {
        return "asks " + request.toolName + ' ' + request.summary +
               (request.retryRule ? " again with " + *request.retryRule : "");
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

class ClaudeCodeProviderTest : public testing::Test {
protected:
    void SetUp() override {
        UserPrograms::install("claude", "exec '" + standIn("fake-claude").toUtf8() + "' \"$@\"");
        options.cwd = folder.path();
        options.resumeID = "S";
    }

    /// Has the stand-in do the steps of a script.
    Result<> start(const QString &script) {
        const auto started =
            runTask(provider.start('{' + script + '}', options, [this](const AIEvent &event) {
                const QString text = std::visit(Shown(), event);
                if (text != "…" || events.value(events.size() - 1) != "…")
                    events.append(text);
                if (const auto *asked = std::get_if<PermissionRequest>(&event))
                    request = *asked;
                if (event.index() == endsAt)
                    run.reset();
            }));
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

    QTemporaryDir folder;
    ManualClock clock;
    ClaudeCodeProvider provider{clock};
    RunOptions options;
    std::shared_ptr<AIRun> run;
    QStringList events;
    PermissionRequest request;
    size_t endsAt = std::variant_npos; ///< the event at which the receiver lets go of the run
};

} // namespace

TEST_F(ClaudeCodeProviderTest, ReportsWhatTheProgramDoes) {
    struct Case {
        const char *script;
        QStringList events;
        bool fullAuto = false;
    };
    const Case cases[] = {
        {"text Hello there; tool Read /a/b/c.txt; usage 20 3; result Done.",
         {"started S", "…", "text Hello there", "Read b/c.txt", "finished Done. S", "used 20+3"}},
        {"noise; long 3000000; text a; error why", {"started S", "…", "text a", "finished a S"}},
        {"denied Bash npm test; denied Bash ls; result ok",
         {"started S", "asks Bash npm test again with Bash(npm test)", "finished ok S"}},
        {"ask Bash ls; denied Edit a; result ok", {"started S", "Bash ls", "finished ok S"}, true},
        {"usage 1 1; fail No such model", {"started S", "failed No such model"}},
        {"fail", {"started S", "failed Claude Code error"}},
        {"error not signed in; error Permission allow rule x; exit 2",
         {"started S", "failed not signed in"}},
        {"exit 2", {"started S", "failed Claude Code exited (2)"}},
        {"crash", {"started S", "failed Claude Code exited (6)"}},
    };
    for (const Case &c : cases) {
        SCOPED_TRACE(c.script);
        events.clear();
        options.fullAuto = c.fullAuto;
        ASSERT_TRUE(start(c.script));
        ASSERT_TRUE(waitUntil([&] { return events.size() >= c.events.size(); }));
        EXPECT_EQ(events, c.events);
    }
}

TEST_F(ClaudeCodeProviderTest, TheAnswerReachesTheProgram) {
    ASSERT_TRUE(start(R"(ask Bash npm test; ask Edit {"file_path": "/a"}; ask Bash ls; question)"));
    ASSERT_TRUE(waitFor("asks Bash npm test"));
    run->respond(request, {PermissionReply::Kind::allowAlways});
    ASSERT_TRUE(waitFor("asks Edit a"));
    EXPECT_TRUE(events.contains("Bash npm test"));
    run->respond(request, {PermissionReply::Kind::deny});
    ASSERT_TRUE(waitFor("asks AskUserQuestion Which database?"));
    EXPECT_TRUE(events.contains("text I may not use Edit."));
    EXPECT_TRUE(events.contains("Bash ls")) << "which is always allowed by now";

    ASSERT_EQ(request.questions.size(), 3);
    run->respond(request, {PermissionReply::Kind::answers,
                           {{"Which database?", {"SQLite"}},
                            {"Which languages?", {"English", "German"}},
                            {"What shall I call the file?", {"a.db"}}}});
    EXPECT_TRUE(waitFor("text You said: SQLite; English, German; a.db."));
}

TEST_F(ClaudeCodeProviderTest, CancellingEndsTheProgramAndItsChildren) {
    ASSERT_TRUE(start("child; text a; wait 60"));
    ASSERT_TRUE(waitFor("text a"));
    const QString child = events[1].section(' ', 1);
    ASSERT_TRUE(isAlive(child));
    run->cancel();
    EXPECT_EQ(events.last(), "failed Cancelled");
    const QStringList heard = events;
    EXPECT_TRUE(waitUntil([&] { return !isAlive(child); }));
    EXPECT_EQ(events, heard);
}

TEST_F(ClaudeCodeProviderTest, NothingIsLeftRunningAfterItsEnd) {
    ASSERT_TRUE(start("child; result ok"));
    ASSERT_TRUE(waitForTheEnd());
    const QString child = events[1].section(' ', 1);
    EXPECT_TRUE(waitUntil([&] { return !isAlive(child); }));
}

TEST_F(ClaudeCodeProviderTest, TheRunMayBeDroppedAtAnyEvent) {
    for (endsAt = 0; endsAt < std::variant_size_v<AIEvent>; ++endsAt) {
        events.clear();
        ASSERT_TRUE(start("text a; tool Read b; usage 1 1; denied Bash ls; result ok"));
        EXPECT_TRUE(waitUntil(
            [this] { return !run || events.value(events.size() - 1).startsWith("used"); }));
    }
}

TEST_F(ClaudeCodeProviderTest, SaysWhyItCannotStart) {
    options.cwd = folder.filePath("gone");
    EXPECT_EQ(start("").error().message, "The folder is gone: " + options.cwd);
    UserPrograms::remove("claude");
    EXPECT_EQ(start("").error().message, "Claude Code CLI not found");
}

TEST_F(ClaudeCodeProviderTest, TheProgramKnowsItsJobAndItsFolder) {
    UserPrograms::install("claude", "echo \"$VEBO_JOB $PWD $*\" > ~/started");
    options.jobID = 7;
    options.allowedTools = {"Bash(npm test)", "Edit"};
    ASSERT_TRUE(start(""));
    ASSERT_TRUE(waitForTheEnd());
    EXPECT_EQ(UserPrograms::read("started"),
              "7 " + QDir(folder.path()).canonicalPath().toUtf8() +
                  " -p --input-format stream-json --output-format stream-json --verbose "
                  "--include-partial-messages --permission-mode acceptEdits "
                  "--permission-prompt-tool stdio --resume S --allowedTools Bash(npm test) Edit\n");
}
