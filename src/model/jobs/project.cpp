/*
 * Finds the project that a working folder belongs to by cutting its path at the folders in which
 * working copies lie. Only the text of the path counts; the disk isn't asked. The label is the
 * last part of what projectFolder leaves.
 */
#include "model/jobs/project.h"

namespace vebo {

namespace {

/// Where the repository's path ends in that of a working copy, or -1.
qsizetype endOfRepository(const QString &path) {
    // Built once, at the first call. Agents without a program add no marker.
    static const QStringList markers = [] {
        QStringList folders{"/.worktrees/"};
        for (const AgentEntry &agent : agentEntries)
            if (agent.program)
                folders += QString("/.%1/worktrees/").arg(agent.program);
        return folders;
    }();
    for (const QString &marker : markers)
        if (const qsizetype start = path.indexOf(marker); start >= 0)
            return start;
    return -1;
}

} // namespace

QList<SessionSummary> Project::sessionsOf(AITarget agent) const {
    QList<SessionSummary> result;
    for (const SessionSummary &session : sessions)
        if (session.target == agent)
            result.append(session);
    return result;
}

QString projectFolder(const QString &workingFolder) {
    // A project that is a part of its repository is the same part of Vebo's copy.
    static const QString own = "/.vebo/worktrees/";
    if (const qsizetype start = workingFolder.indexOf(own); start >= 0) {
        // "/home/u/repo/.vebo/worktrees/a1/app" leaves "a1/app" after the marker; without the
        // copy's name that is "app", so the result is "/home/u/repo/app".
        const QString part = workingFolder.sliced(start + own.size()).section('/', 1);
        return workingFolder.first(start) + (part.isEmpty() ? QString() : '/' + part);
    }
    if (const qsizetype end = endOfRepository(workingFolder); end >= 0)
        return workingFolder.first(end);
    // The root keeps its slash, or it would become an empty path and be labelled "~".
    const bool hasSlash = workingFolder.size() > 1 && workingFolder.endsWith('/');
    return workingFolder.chopped(hasSlash ? 1 : 0);
}

QString projectLabel(const QString &workingFolder) {
    const QString folder = projectFolder(workingFolder);
    if (folder.isEmpty())
        return "~";
    return folder == "/" ? folder : folder.section('/', -1);
}

} // namespace vebo
