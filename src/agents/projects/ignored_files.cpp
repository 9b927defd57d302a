/*
 * Lists what git ignores in a worktree, along with the repositories inside it, and moves it over
 * to the main project. list asks git for the paths and drops caches and empty folders. moveOver
 * checks for each path that its parent folder doesn't lead elsewhere through a link, and lets
 * moveMissing rename what the target lacks; nothing there is overwritten. Moving goes on past what
 * has to stay, and the first such path is returned.
 */
#include "agents/projects/ignored_files.h"

#include <filesystem>

#include <QDir>

#include "agents/projects/git.h"
#include "base/content_of.h"
#include "base/worker.h"

namespace vebo::IgnoredFiles {

namespace {

// Hidden and System bring in dot files and broken links; without them a folder that holds just
// these would pass for empty and be left out of the list.
constexpr auto everything = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;

/// As marked by the programs that keep to https://bford.info/cachedir/, and by Python.
bool isCache(const QString &path) {
    return path.section('/', -1) == "__pycache__" || QFileInfo::exists(path + "/CACHEDIR.TAG");
}

/// Folders in which git sees another repository.
QStringList innerRepositories(const QString &index) {
    QStringList folders;
    for (const QString &entry : index.split(QChar::Null, Qt::SkipEmptyParts))
        if (entry.startsWith("160000 "))
            folders.append(entry.section('\t', 1));
    return folders;
}

bool isThere(const QString &path) {
    // exists() follows a link and is false for a broken one, which still takes up the name.
    return QFileInfo::exists(path) || QFileInfo(path).isSymLink();
}

bool isRealFolder(const QFileInfo &info) {
    return info.isDir() && !info.isSymLink();
}

bool isSameFile(const QFileInfo &one, const QFileInfo &other) {
    // Two links are the same when their targets read the same, whatever is found there.
    if (one.isSymLink() && other.isSymLink())
        return std::filesystem::read_symlink(one.filesystemFilePath()) ==
               std::filesystem::read_symlink(other.filesystemFilePath());
    if (one.isSymLink() || other.isSymLink())
        return false;
    QFile file(one.filePath()), otherFile(other.filePath());
    if (!one.isFile() || !other.isFile() || one.size() != other.size() ||
        !file.open(QFile::ReadOnly) || !otherFile.open(QFile::ReadOnly))
        return false;
    constexpr qint64 piece = 1 << 20;
    while (!file.atEnd())
        if (file.read(piece) != otherFile.read(piece))
            return false;
    return true;
}

/// Whether a file in the first levels of the folder holds the path, as the settings of what was
/// built or installed there do.
bool names(const QString &place, const QString &path, int levels = 2) {
    constexpr qint64 longestText = 1 << 20;
    const QFileInfo info(path);
    // With two levels, path/x and path/a/x are read, while the folder path/a/b is met at level 0
    // and skipped.
    if (isRealFolder(info))
        return levels > 0 &&
               std::ranges::any_of(QDir(path).entryList(everything), [&](const QString &name) {
                   return names(place, path + '/' + name, levels - 1);
               });
    return info.isFile() && !info.isSymLink() && info.size() < longestText &&
           contentOf(path).contains(place.toUtf8());
}

/// Moves what is missing at the target. Gives the first that had to stay.
std::optional<Remainder> moveMissing(const QString &worktree, const QString &from,
                                     const QString &to) {
    const Remainder rest{from.sliced(worktree.size() + 1)};
    if (isCache(from))
        return std::nullopt;
    if (!isThere(to) && !from.endsWith("/.git")) { // which may point back to the worktree
        // What holds the worktree's own path would still point there from its new place, so it
        // stays as a whole.
        if (names(worktree, from))
            return Remainder{rest.path, true};
        return QDir().rename(from, to) ? std::nullopt : std::optional(rest);
    }
    const QFileInfo source(from), target(to);
    // Folders on both sides are merged entry by entry, so a single file that must stay doesn't
    // hold back the others.
    if (isRealFolder(source) && isRealFolder(target)) {
        std::optional<Remainder> first;
        for (const QString &name : QDir(from).entryList(everything)) {
            const auto left = moveMissing(worktree, from + '/' + name, to + '/' + name);
            first = first ? first : left;
        }
        return first;
    }
    // A .git file only points to a repository; where the target has a .git already, it needn't be
    // kept.
    const bool isPointer = from.endsWith("/.git") && source.isFile() && target.exists();
    return isPointer || isSameFile(source, target) ? std::nullopt : std::optional(rest);
}

/// No link on the way leads out of the project.
bool leadsInto(const QString &root, const QString &path) {
    const QString folder = path.contains('/') ? '/' + path.section('/', 0, -2) : QString();
    // The folder is made first, since canonicalFilePath is empty for a missing one. For a/b/c it
    // is /a/b; if a is a link, the canonical path differs from the root's with /a/b added.
    QDir(root).mkpath('.' + folder);
    return QFileInfo(root + folder).canonicalFilePath() ==
           QFileInfo(root).canonicalFilePath() + folder;
}

} // namespace

Task<Result<QStringList>> list(QString folder) {
    const QString ignored = CO_TRY(Git::outputOf(co_await Git::run(
        {"ls-files", "-z", "--others", "--ignored", "--exclude-standard", "--directory"}, folder)));
    const QString index =
        CO_TRY(Git::outputOf(co_await Git::run({"ls-files", "-z", "--stage"}, folder)));
    QStringList paths;
    // Git ends folders with a slash: "build/" becomes "build", so that the last section is the
    // name which isCache looks at.
    for (const QString &path : ignored.split(QChar::Null, Qt::SkipEmptyParts))
        paths.append(path.endsWith('/') ? path.chopped(1) : path);
    // These are in git's index and so not among the ignored files.
    paths += innerRepositories(index);
    paths.removeIf([&](const QString &path) {
        const QString place = folder + '/' + path;
        return isCache(place) ||
               (isRealFolder(QFileInfo(place)) && QDir(place).isEmpty(everything));
    });
    co_return paths;
}

Task<Result<std::optional<Remainder>>> moveOver(WorktreeInfo worktree) {
    // When the list can't be had, this returns before anything is moved.
    const QStringList paths = CO_TRY(co_await list(worktree.path));
    co_return co_await inThread([worktree, paths] {
        std::optional<Remainder> first;
        for (const QString &path : paths) {
            const auto left = leadsInto(worktree.root, path)
                                  ? moveMissing(worktree.path, worktree.path + '/' + path,
                                                worktree.root + '/' + path)
                                  : std::optional(Remainder{path});
            first = first ? first : left;
        }
        return first;
    });
}

} // namespace vebo::IgnoredFiles
