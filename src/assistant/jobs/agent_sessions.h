#pragma once

#include "agents/jobs/job.h"

namespace vebo {

/// A conversation that a job has with its agent, in a project.
struct AgentSession {
    AITarget agent = AITarget::claudeCode;
    Project project;
    QString id; ///< empty until the agent has told it

    /// Absent for a job outside any project, or of a chat application.
    static std::optional<AgentSession> of(const Job &job);

    bool operator==(const AgentSession &) const = default;
};

/// The latest conversation of each agent in each project, so that a request can go on with it.
class AgentSessions {
public:
    void remember(const AgentSession &session);

    std::optional<AgentSession> latest() const;
    std::optional<QString> find(AITarget agent, const QString &projectPath) const;

private:
    QList<AgentSession> sessions_; ///< the latest at the end
};

} // namespace vebo
