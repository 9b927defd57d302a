/*
 * Remembers the conversations that agents had in projects, so that a later job can go on with one.
 * The first list holds at most one for each agent and project path, the latest at the end, and
 * answers the lookups. The second holds the interrupted ones until they are taken, or until one
 * with the same id is remembered again.
 */
#include "agents/jobs/resumable_sessions.h"

#include <algorithm>

namespace vebo {

std::optional<ResumableSession> ResumableSession::of(const Job &job) {
    if (!job.project || !isCLI(job.agent))
        return std::nullopt;
    // Until the run has told its id, the id that the job was to resume stands in for it, or an
    // empty one.
    const auto &told = job.run->sessionID();
    return ResumableSession{job.agent, *job.project,
                            told ? *told : job.options.resumeID.value_or(QString()),
                            told ? QString() : job.prompt};
}

void ResumableSessions::remember(const ResumableSession &session) {
    // Without an id there is nothing to go on with, so an earlier conversation of this agent in
    // the project stays.
    if (session.id.isEmpty())
        return;
    sessions_.removeIf([&](const ResumableSession &other) {
        return other.agent == session.agent && other.project.path == session.project.path;
    });
    sessions_.append(session);
    interrupted_.removeIf([&](const ResumableSession &other) { return other.id == session.id; });
}

void ResumableSessions::rememberInterrupted(const ResumableSession &session) {
    // This comes first, because it drops interrupted ones with the same id and would take out the
    // new entry, too. One with an empty id is turned away there, but still listed here with its
    // task.
    remember(session);
    interrupted_.append(session);
}

QStringList ResumableSessions::interruptedProjects() const {
    QStringList names;
    for (const ResumableSession &session : interrupted_)
        names.append(session.project.name);
    names.removeDuplicates();
    return names;
}

QList<ResumableSession> ResumableSessions::takeInterrupted(const QStringList &projects,
                                                           const std::optional<AITarget> &agent) {
    QList<ResumableSession> taken;
    // The loop goes over a copy, since it removes from the list itself. Without a given agent each
    // session is compared with its own, which always fits.
    for (const ResumableSession &session : QList(interrupted_))
        if ((projects.isEmpty() || projects.contains(session.project.name)) &&
            session.agent == agent.value_or(session.agent)) {
            taken.append(session);
            interrupted_.removeOne(session);
        }
    return taken;
}

std::optional<ResumableSession>
ResumableSessions::latest(const std::optional<QString> &project) const {
    const auto there =
        std::find_if(sessions_.rbegin(), sessions_.rend(),
                     [&](const ResumableSession &one) { return one.project.name == project; });
    if (there != sessions_.rend())
        return *there;
    // Without a project, or when it has no conversation, the latest of all projects is taken.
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
    // There is no early exit: a later entry overwrites an earlier one, so the latest wins.
    for (const ResumableSession &session : sessions_)
        if (session.project.path == projectPath)
            last = session.agent;
    return last;
}

} // namespace vebo
