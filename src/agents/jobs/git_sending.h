#pragma once

#include <QUrl>

#include "agents/jobs/git_voice.h"
#include "base/clock.h"
#include "model/deeds/values.h"
#include "system/process/process_runner.h"

namespace vebo {

/// Tells the user of a commit, push or merge that a hook holds up, and ends it on demand.
class SlowHooks {
public:
    using Command = std::function<Task<ProcessResult>(Completion<> stop)>;

    explicit SlowHooks(SkillIO &io)
        : io_(io) {}

    /// The line is said once the command takes long. Nothing when the user has ended it.
    Task<std::optional<ProcessResult>> run(Command command, QString line);

    /// Says what the next command has to wait for, if anything. Complete when the user has ended
    /// that.
    std::optional<Completion<>> tell() const;

    /// False when the user knows of none.
    bool stop();

private:
    SkillIO &io_;
    QString line_; ///< empty until it is said
    Completion<> stop_;
};

/// Sends a branch to the server, perhaps as a pull request, once the user has confirmed it.
class GitSending {
public:
    /// Asks, and runs the action once the user has said "confirm".
    using Confirm = std::function<void(const QString &question, std::function<Task<>()> action)>;
    using Open = std::function<Task<Result<>>(QUrl page)>;

    GitSending(SkillIO &io, SlowHooks &hooks, Confirm confirm, Open open)
        : io_(io)
        , hooks_(hooks)
        , confirm_(std::move(confirm))
        , open_(std::move(open)) {}

    struct Source {
        QString folder;
        QString project;
        std::function<Task<QString>(bool isSent)> whatIsLeft; ///< sentences for after it
        QString branch = {};                                  ///< filled in when it asks
    };
    Task<DeedOutcome> ask(Source source, GitCommand command);

private:
    Task<> push(Source source, GitCommand command);
    Task<> openPullRequest(Source source);

    SkillIO &io_;
    GitVoice voice_{io_};
    SlowHooks &hooks_;
    Confirm confirm_;
    Open open_;
};

} // namespace vebo
