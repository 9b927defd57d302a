/*
 * Merges the folders of past sessions with those of the workspace into one list of projects, and
 * finds a project in it by a spoken name. build() goes through the sessions first, then adds the
 * workspace folders not yet known, sorts and cuts the list. Scratch folders are dropped only among
 * the sessions.
 */
#include "agents/projects/project_registry.h"

#include <algorithm>

#include <QHash>

#include "language/project_names.h"

namespace vebo::ProjectRegistry {

namespace {

/// Sessions of the same moment keep their order.
void addSession(Project &project, const SessionSummary &session) {
    // The list runs from the newest to the oldest: between sessions of 12:00 and 10:00, one of
    // 11:00 goes into the middle.
    QList<SessionSummary> &sessions = project.sessions;
    sessions.insert(std::ranges::upper_bound(sessions, session.updatedAt, std::greater(),
                                             &SessionSummary::updatedAt),
                    session);
    project.lastActivity = sessions.first().updatedAt;
}

} // namespace

QList<Project> build(const QList<SessionSummary> &sessions, const QList<WorkspaceFolder> &folders,
                     qsizetype limit, const QString &home) {
    QList<Project> projects;
    // Holds indexes rather than pointers, as appending may move the projects. For the same reason
    // a reference from projectAt() is good only until the next call.
    QHash<QString, qsizetype> places; // by the path
    const auto projectAt = [&](const QString &path, const QString &name) -> Project & {
        if (!places.contains(path)) {
            places[path] = projects.size();
            projects.append({name, path});
        }
        return projects[places[path]];
    };

    for (const SessionSummary &session : sessions) {
        const QString path = projectFolder(session.cwd);
        if (!isScratch(path, home))
            addSession(projectAt(path, projectLabel(session.cwd)), session);
    }
    // A folder that has sessions keeps their time; its own modification time doesn't count.
    for (const WorkspaceFolder &folder : folders)
        if (!places.contains(folder.path))
            projectAt(folder.path, projectLabel(folder.path)).lastActivity = folder.modified;

    // From here on the indexes in `places` no longer fit.
    std::ranges::sort(projects, [](const Project &one, const Project &other) {
        return one.lastActivity != other.lastActivity ? one.lastActivity > other.lastActivity
                                                      : one.name < other.name;
    });
    return projects.first(std::min(projects.size(), limit));
}

QStringList names(const QList<Project> &projects) {
    QStringList names;
    for (const Project &project : projects)
        names.append(project.name);
    return names;
}

std::optional<Project> find(const QString &spoken, const QList<Project> &projects) {
    // The place found among the names serves as an index into the projects, so names() must give
    // one name for each, in the same order.
    const auto place = ProjectNames::best(spoken, names(projects), 0.8);
    return place ? std::optional(projects[*place]) : std::nullopt;
}

bool isScratch(const QString &path, const QString &home) {
    if (path == home || path == home + '/')
        return true;
    if (path.startsWith(home + '/')) // which may itself lie in one of those below
        return path.contains("/Library/Application Support/Claude/scratch-workspaces/");
    // The added slashes let "/tmp" itself match, but not "/tmpfiles".
    return std::ranges::any_of(
        QStringList{"/tmp", "/private/tmp", "/private/var", "/var/folders"},
        [&](const QString &folder) { return (path + '/').startsWith(folder + '/'); });
}

} // namespace vebo::ProjectRegistry
