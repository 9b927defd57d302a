#pragma once

#include "agents/providers/cli_run.h"
#include "system/agent_programs/claude_stream.h"

namespace vebo {

/// One run of the `claude` program.
class ClaudeCodeRun : public CLIRun {
public:
    ClaudeCodeRun(RunOptions options, AIEvents events, Clock &clock)
        : CLIRun(AITarget::claudeCode, std::move(options), std::move(events), clock) {}

    /// The prompt is never among them, where other users of the computer could read it: it goes to
    /// the program's standard input. The same holds for the other agents.
    static QStringList arguments(const RunOptions &options);

    Result<> start(const QString &program, const QString &prompt);

    bool goOn(const QString &prompt) override;
    void respond(const PermissionRequest &request, const PermissionReply &reply) override;

private:
    void read(const QString &line) override;

    void take(const claude::SessionStarted &started) { report(ai::Started{started.sessionID}); }
    void take(const claude::TextDelta &delta) { report(ai::TextDelta{delta.text}); }
    void take(const claude::AssistantText &text) { report(ai::Text{text.text}); }
    void take(const claude::ToolUse &use) {
        report(ai::Tool{use.name, use.summary, use.file ? QStringList(*use.file) : QStringList()});
    }
    void take(const claude::ToolEnd &end);
    void take(const claude::ToolRequest &request);
    void take(const claude::ControlRequest &request);
    void take(const claude::BackgroundTasks &tasks);
    void take(const claude::Retry &retry);
    void take(const claude::Result &result);
    void take(const claude::Usage &usage);
    void answerMeanwhile(const claude::Result &result);
    void finish(const claude::Result &result);

    bool sawLiveRequest_ = false;
    claude::BackgroundTasks background_;
    /// Set while it has answered and waits for a command of its own.
    std::optional<claude::Result> lastAnswer_;
    DelayedCall patience_;
    /// The program's own ids of its open requests. It counts anew in each run, but no two requests
    /// of all agents may look the same.
    QHash<QString, QString> openRequests_;
};

} // namespace vebo
