#include "model/jobs/project.h"

namespace vebo {

namespace {

/// Where the repository's path ends in that of a working copy, or -1.
qsizetype endOfRepository(const QString &path) {
    for (const char *marker :
         {"/.claude/worktrees/", "/.codex/worktrees/", "/.vebo/worktrees/", "/.worktrees/"})
        if (const qsizetype start = path.indexOf(QLatin1StringView(marker)); start >= 0)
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
    if (const qsizetype end = endOfRepository(workingFolder); end >= 0)
        return workingFolder.first(end);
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
