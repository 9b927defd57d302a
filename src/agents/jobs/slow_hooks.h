#pragma once

#include "agents/jobs/git_voice.h"
#include "base/clock.h"
#include "system/process/process_runner.h"

namespace vebo {

/// Tells the user of a commit or push that a hook holds up, and ends it on demand.
class SlowHooks {
public:
    using Command = std::function<Task<ProcessResult>(Completion<> stop)>;

    SlowHooks(Clock &clock, SkillIO &io)
        : clock_(clock)
        , io_(io) {}

    /// The line is said once the command takes long. Nothing when the user has ended it.
    Task<std::optional<ProcessResult>> run(Command command, QString line);

    bool isWaiting() const { return !line_.isEmpty(); }
    /// Says what the next command has to wait for. Complete when the user has ended that.
    Completion<> tell() const;

    /// False when the user knows of none.
    bool stop();

private:
    Clock &clock_;
    SkillIO &io_;
    QString line_; ///< empty until it is said
    Completion<> stop_;
};

} // namespace vebo
