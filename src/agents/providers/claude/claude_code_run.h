#pragma once

#include "agents/providers/ai_provider.h"
#include "base/clock.h"
#include "system/agent_programs/claude_stream.h"
#include "system/process/cli_process.h"

namespace vebo {

/// One run of the `claude` program.
class ClaudeCodeRun : public AIRun, public std::enable_shared_from_this<ClaudeCodeRun> {
public:
    ClaudeCodeRun(const QString &program, const RunOptions &options, AIProvider::Events events,
                  Clock &clock);

    Result<> start(const QString &prompt);

    void cancel() override;
    void respond(const PermissionRequest &request, const PermissionReply &reply) override;

private:
    void read(const QString &line);
    void exited(int status, const QString &errorTail);

    void take(const claude::SessionStarted &started);
    void take(const claude::TextDelta &delta);
    void take(const claude::AssistantText &text);
    void take(const claude::ToolUse &use);
    void take(const claude::ToolRequest &request);
    void take(const claude::ControlRequest &request);
    void take(const claude::Result &result);
    void take(const claude::Usage &usage);

    AIProvider::Events events_;
    Clock &clock_;
    bool fullAuto_;
    std::optional<QString> sessionID_;
    bool finished_ = false; ///< the end has been told
    bool isSilent_ = false; ///< after a failure nothing more is told
    bool sawLiveRequest_ = false;
    /// The program's own ids of its open requests. It counts anew in each run, but no two requests
    /// of all agents may look the same.
    QHash<QString, QString> openRequests_;
    CLIProcess process_;
    DelayedCall lastWait_; ///< for the program to end by itself after its result
};

} // namespace vebo
