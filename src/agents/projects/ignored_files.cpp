#include "agents/projects/ignored_files.h"

#include <filesystem>

#include <QDir>

#include "agents/projects/git.h"
#include "base/worker.h"

namespace vebo::IgnoredFiles {

namespace {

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
    return QFileInfo::exists(path) || QFileInfo(path).isSymLink();
}

bool isRealFolder(const QFileInfo &info) {
    return info.isDir() && !info.isSymLink();
}

bool isSameFile(const QFileInfo &one, const QFileInfo &other) {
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
    if (isRealFolder(info))
        return levels > 0 &&
               std::ranges::any_of(QDir(path).entryList(everything), [&](const QString &name) {
                   return names(place, path + '/' + name, levels - 1);
               });
    QFile file(path);
    return info.isFile() && !info.isSymLink() && info.size() < longestText &&
           file.open(QFile::ReadOnly) && file.readAll().contains(place.toUtf8());
}

class Move {
public:
    explicit Move(const WorktreeInfo &worktree)
        : worktree_(worktree) {}

    void take(const QString &path);
    const std::optional<Remainder> &remainder() const { return remainder_; }

private:
    void moveMissing(const QString &from, const QString &to);
    void leave(const QString &from, bool namesItsPlace = false) {
        if (!remainder_)
            remainder_ = {from.sliced(worktree_.path.size() + 1), namesItsPlace};
    }

    const WorktreeInfo &worktree_;
    std::optional<Remainder> remainder_; ///< the first
};

void Move::moveMissing(const QString &from, const QString &to) {
    if (isCache(from))
        return;
    if (!isThere(to) && !from.endsWith("/.git")) { // which may point back to the worktree
        if (names(worktree_.path, from))
            leave(from, true);
        else if (!QDir().rename(from, to))
            leave(from);
        return;
    }
    const QFileInfo source(from), target(to);
    if (isRealFolder(source) && isRealFolder(target)) {
        for (const QString &name : QDir(from).entryList(everything))
            moveMissing(from + '/' + name, to + '/' + name);
        return;
    }
    const bool isPointer = from.endsWith("/.git") && source.isFile() && target.exists();
    if (!isPointer && !isSameFile(source, target))
        leave(from);
}

/// No link on the way leads out of the project.
bool leadsInto(const QString &root, const QString &path) {
    const QString folder = path.contains('/') ? '/' + path.section('/', 0, -2) : QString();
    QDir(root).mkpath('.' + folder);
    return QFileInfo(root + folder).canonicalFilePath() ==
           QFileInfo(root).canonicalFilePath() + folder;
}

void Move::take(const QString &path) {
    const QString from = worktree_.path + '/' + path;
    if (leadsInto(worktree_.root, path))
        moveMissing(from, worktree_.root + '/' + path);
    else
        leave(from);
}

} // namespace

Task<Result<QStringList>> list(QString folder) {
    const QString ignored = CO_TRY(Git::outputOf(co_await Git::run(
        {"ls-files", "-z", "--others", "--ignored", "--exclude-standard", "--directory"}, folder)));
    const QString index =
        CO_TRY(Git::outputOf(co_await Git::run({"ls-files", "-z", "--stage"}, folder)));
    QStringList paths;
    for (const QString &path : ignored.split(QChar::Null, Qt::SkipEmptyParts))
        paths.append(path.endsWith('/') ? path.chopped(1) : path);
    paths += innerRepositories(index);
    paths.removeIf([&](const QString &path) {
        const QString place = folder + '/' + path;
        return isCache(place) ||
               (isRealFolder(QFileInfo(place)) && QDir(place).isEmpty(everything));
    });
    co_return paths;
}

Task<Result<std::optional<Remainder>>> moveOver(WorktreeInfo worktree) {
    const QStringList paths = CO_TRY(co_await list(worktree.path));
    co_return co_await inThread([worktree, paths] {
        Move move(worktree);
        for (const QString &path : paths)
            move.take(path);
        return move.remainder();
    });
}

} // namespace vebo::IgnoredFiles
