#pragma once

#include "agents/jobs/job.h"

namespace vebo {

/// A conversation that a job has with its agent, in a project.
struct ResumableSession {
    AITarget agent = AITarget::claudeCode;
    Project project;
    QString id; ///< empty until the agent has told it

    /// Absent for a job outside any project, or of a chat application.
    static std::optional<ResumableSession> of(const Job &job);

    bool operator==(const ResumableSession &) const = default;
};

/// The latest conversation of each agent in each project, so that a request can go on with it.
class ResumableSessions {
public:
    void remember(const ResumableSession &session);
    /// One whose job has ended with the last Vebo.
    void rememberInterrupted(const ResumableSession &session);

    /// What "continue" means: the interrupted ones, each once, then the latest.
    std::optional<ResumableSession> takeNext();
    std::optional<QString> find(AITarget agent, const QString &projectPath) const;
    /// Who has worked there last.
    std::optional<AITarget> lastAgentIn(const QString &projectPath) const;

private:
    QList<ResumableSession> sessions_; ///< the latest at the end
    QList<ResumableSession> interrupted_;
};

} // namespace vebo
