#pragma once

#include <QUrl>

#include "agents/jobs/slow_hooks.h"
#include "model/deeds/values.h"

namespace vebo {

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

    Task<DeedOutcome> ask(QString folder, QString project, GitCommand command);

private:
    struct Source {
        QString folder;
        QString project;
        QString branch;
    };

    Task<> push(Source source, GitCommand command);
    Task<> openPullRequest(QString folder);

    SkillIO &io_;
    GitVoice voice_{io_};
    SlowHooks &hooks_;
    Confirm confirm_;
    Open open_;
};

} // namespace vebo
