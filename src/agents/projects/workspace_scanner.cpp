/*
 * Finds projects by the marker files in their folders, without reading these files. scan()
 * collects the projects with their modification times, while plainFolders() names the top folders
 * that are none. Both ask isProject(), so they agree on what a project is.
 */
#include "agents/projects/workspace_scanner.h"

#include <algorithm>

#include <QDir>
#include <QStandardPaths>

namespace vebo::WorkspaceScanner {

namespace {

// A folder that doesn't exist gives an empty list, so a missing root needs no check. Hidden
// folders are left out, and the order is not defined.
QFileInfoList subfolders(const QString &folder) {
    return QDir(folder).entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::Unsorted);
}

bool isProject(const QString &folder) {
    static constexpr const char *markers[] = {
        ".git",          "package.json",   "Package.swift",    "project.yml",  "pubspec.yaml",
        "Cargo.toml",    "pyproject.toml", "go.mod",           "build.gradle", "pom.xml",
        "composer.json", "Gemfile",        "requirements.txt", "deno.json",    "index.html",
    };
    // A file or a folder of that name will do, which matters for ".git": it is a file in a
    // worktree.
    return std::ranges::any_of(
        markers, [&](const char *marker) { return QFileInfo::exists(folder + '/' + marker); });
}

} // namespace

QStringList defaultRoots() {
    return {QStandardPaths::writableLocation(QStandardPaths::DesktopLocation) + "/workspace"};
}

QList<WorkspaceFolder> scan(const QStringList &roots) {
    QList<WorkspaceFolder> found;
    const auto take = [&found](const QFileInfo &folder) {
        const bool takes = isProject(folder.filePath());
        if (takes)
            found.append({folder.filePath(), folder.lastModified()});
        return takes;
    };
    // Only a folder that is no project itself is searched one level deeper. With a marker in
    // "shop", "shop/web" is not looked at; without one, "shop/web" can be found.
    for (const QString &root : roots)
        for (const QFileInfo &folder : subfolders(root))
            if (!take(folder))
                for (const QFileInfo &inner : subfolders(folder.filePath()))
                    take(inner);
    return found;
}

QStringList plainFolders(const QStringList &roots) {
    QStringList names;
    for (const QString &root : roots)
        for (const QFileInfo &folder : subfolders(root))
            if (!isProject(folder.filePath()))
                names.append(folder.fileName());
    return names;
}

} // namespace vebo::WorkspaceScanner
