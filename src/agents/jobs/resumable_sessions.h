#pragma once

#include "agents/jobs/job.h"

namespace vebo {

/// A conversation that a job has with its agent, in a project.
struct ResumableSession {
    AITarget agent = AITarget::claudeCode;
    Project project;
    QString id;        ///< empty until the agent has told it
    QString task = {}; ///< what the agent may not have heard yet

    /// Absent for a job outside any project, or of a chat application.
    static std::optional<ResumableSession> of(const Job &job);

    bool operator==(const ResumableSession &) const = default;
};

/// The latest conversation of each agent in each project, so that a request can go on with it.
class ResumableSessions {
public:
    void remember(const ResumableSession &session);
    /// One whose job has ended with the last Vebo, or hadn't begun yet.
    void rememberInterrupted(const ResumableSession &session);

    /// The names of their projects, each once.
    QStringList interruptedProjects() const;
    /// All, or those of these projects or that agent.
    QList<ResumableSession> takeInterrupted(const QStringList &projects,
                                            const std::optional<AITarget> &agent);

    /// That of the project, if there is one.
    std::optional<ResumableSession> latest(const std::optional<QString> &project) const;
    std::optional<QString> find(AITarget agent, const QString &projectPath) const;
    /// Who has worked there last.
    std::optional<AITarget> lastAgentIn(const QString &projectPath) const;

private:
    QList<ResumableSession> sessions_; ///< the latest at the end
    QList<ResumableSession> interrupted_;
};

} // namespace vebo
