/*
 * Derives a conversation record from a job and keeps at most one entry for a pair of agent and
 * project path, ordered by when it was last remembered.
 */
#include "assistant/jobs/agent_sessions.h"

namespace vebo {

std::optional<AgentSession> AgentSession::of(const Job &job) {
    if (!job.project || !isCLI(job.agent))
        return std::nullopt;
    return AgentSession{job.agent, *job.project, job.run->sessionID().value_or(QString())};
}

void AgentSessions::remember(const AgentSession &session) {
    // An empty id is turned away, so it cannot replace one already kept for the same pair.
    if (session.id.isEmpty())
        return;
    // Removing before appending moves a repeated pair to the end, where latest() looks.
    sessions_.removeIf([&](const AgentSession &other) {
        return other.agent == session.agent && other.project.path == session.project.path;
    });
    sessions_.append(session);
}

std::optional<AgentSession> AgentSessions::latest() const {
    return sessions_.isEmpty() ? std::nullopt : std::optional(sessions_.last());
}

std::optional<QString> AgentSessions::find(AITarget agent, const QString &projectPath) const {
    for (const AgentSession &session : sessions_)
        if (session.agent == agent && session.project.path == projectPath)
            return session.id;
    return std::nullopt;
}

} // namespace vebo
