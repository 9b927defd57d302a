#include "agents/jobs/resumable_sessions.h"

namespace vebo {

std::optional<ResumableSession> ResumableSession::of(const Job &job) {
    if (!job.project || !isCLI(job.agent))
        return std::nullopt;
    const QString goesOn = job.options.resumeID.value_or(QString());
    return ResumableSession{job.agent, *job.project, job.run->sessionID().value_or(goesOn)};
}

void ResumableSessions::remember(const ResumableSession &session) {
    if (session.id.isEmpty())
        return;
    sessions_.removeIf([&](const ResumableSession &other) {
        return other.agent == session.agent && other.project.path == session.project.path;
    });
    sessions_.append(session);
    interrupted_.removeAll(session);
}

void ResumableSessions::rememberInterrupted(const ResumableSession &session) {
    if (session.id.isEmpty())
        return;
    remember(session);
    interrupted_.append(session);
}

std::optional<ResumableSession> ResumableSessions::takeNext() {
    if (!interrupted_.isEmpty())
        return interrupted_.takeLast();
    return sessions_.isEmpty() ? std::nullopt : std::optional(sessions_.last());
}

std::optional<QString> ResumableSessions::find(AITarget agent, const QString &projectPath) const {
    for (const ResumableSession &session : sessions_)
        if (session.agent == agent && session.project.path == projectPath)
            return session.id;
    return std::nullopt;
}

std::optional<AITarget> ResumableSessions::lastAgentIn(const QString &projectPath) const {
    std::optional<AITarget> last;
    for (const ResumableSession &session : sessions_)
        if (session.project.path == projectPath)
            last = session.agent;
    return last;
}

} // namespace vebo
