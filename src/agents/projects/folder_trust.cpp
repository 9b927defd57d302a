/*
 * Reads the settings of two agent programs in the user's home to tell whether a project is
 * trusted, and looks for files that a project brings. Paths are compared in canonical form, with
 * links resolved, so a folder that doesn't exist has no path and is neither trusted nor searched.
 * A second working copy shares the trust of its first checkout once the git files on both sides
 * agree. The settings are read anew at each call.
 */
#include "agents/projects/folder_trust.h"

#include <algorithm>

#include <QDir>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>

#include "base/content_of.h"

namespace vebo::FolderTrust {

namespace {

QString resolved(const QString &path) {
    return QFileInfo(path).canonicalFilePath();
}

/// The folder and all above it.
QStringList upwards(const QString &folder) {
    QStringList folders;
    for (QString path = resolved(folder); !path.isEmpty(); path = path.section('/', 0, -2))
        folders.append(path);
    return folders;
}

/// The checkout that holds the folder; for a second working copy the first one. Both must name each
/// other, since anybody can write that one belongs to the other.
QString checkoutOf(const QString &folder) {
    for (const QString &path : upwards(folder)) {
        const QFileInfo git(path + "/.git");
        if (!git.exists())
            continue;
        // In /w/copy, .git is a file such as "gitdir: /p/.git/worktrees/copy". If the gitdir file
        // in that place leads back to /w/copy/.git, the checkout is /p, otherwise /w/copy itself.
        // A relative place counts from the folder that holds .git.
        const QString place =
            QString::fromUtf8(contentOf(git.filePath())).section(": ", 1).trimmed();
        const QString known = git.isDir() || place.isEmpty() ? "" : QDir(path).filePath(place);
        const qsizetype first = resolved(known).indexOf("/.git/worktrees/");
        const QString copy = QString::fromUtf8(contentOf(known + "/gitdir")).trimmed();
        return first > 0 && resolved(copy) == resolved(git.filePath()) ? resolved(known).left(first)
                                                                       : path;
    }
    return {};
}

/// The folders that Codex's settings trust.
QStringList codexFolders() {
    static const QRegularExpression table(
        R"(^\s*\[\s*projects\s*\.\s*(["'])(.*)\1\s*\]\s*(#.*)?$)");
    static const QRegularExpression anyTable(R"(^\s*\[)");
    static const QRegularExpression trust(R"(^\s*trust_level\s*=\s*(["'])trusted\1)");
    QStringList folders;
    QString folder;
    for (const QString &line :
         QString::fromUtf8(contentOf(QDir::homePath() + "/.codex/config.toml")).split('\n')) {
        // A trust_level belongs to the table it stands under. Any other table's header clears the
        // folder, so that its keys aren't taken for the project's.
        if (const auto named = table.match(line); named.hasMatch())
            folder = named.captured(2).replace(R"(\")", "\"").replace(R"(\\)", "\\");
        else if (line.contains(anyTable))
            folder.clear();
        else if (!folder.isEmpty() && line.contains(trust))
            folders.append(folder);
    }
    return folders;
}

} // namespace

bool byClaude(const QString &folder) {
    const QJsonObject projects =
        QJsonDocument::fromJson(contentOf(QDir::homePath() + "/.claude.json"))["projects"]
            .toObject();
    // Trust in a folder extends to those below it here, while byCodex wants the folder or its
    // checkout to be named exactly.
    return std::ranges::any_of(
        upwards(folder) + upwards(checkoutOf(folder)), [&](const QString &path) {
            return projects[path].toObject()["hasTrustDialogAccepted"].toBool();
        });
}

bool byCodex(const QString &folder) {
    const QStringList trusted = codexFolders();
    return trusted.contains(resolved(folder)) || trusted.contains(checkoutOf(folder));
}

bool brings(const QString &folder, const QStringList &files) {
    constexpr auto all = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;
    // The home and what is above it hold the user's own files, not the project's. With the home
    // /home/u, a search from /home/u/p/a covers that folder and /home/u/p.
    const QStringList ofTheUser = upwards(QDir::homePath());
    return std::ranges::any_of(upwards(folder), [&](const QString &path) {
        return !ofTheUser.contains(path) && std::ranges::any_of(files, [&](const QString &file) {
            const QFileInfo found(path + '/' + file); // agents leave empty folders
            return found.isDir() ? !QDir(found.filePath()).isEmpty(all) : found.exists();
        });
    });
}

} // namespace vebo::FolderTrust
