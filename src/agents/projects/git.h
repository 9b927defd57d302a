#pragma once

#include <QSet>

#include "agents/projects/diff_stats.h"
#include "base/completion.h"
#include "base/error.h"
#include "system/process/process_runner.h"

/// What Vebo does with git and GitHub. Every folder is one of a repository; nothing here fails
/// loudly, since a project need not be in one.
namespace vebo::Git {

/// Completing `stop` ends it before its time.
Task<ProcessResult> run(QStringList arguments, QString folder, milliseconds timeout = 30s,
                        QByteArray input = {}, Completion<> stop = {});

/// What a command prints, trimmed; absent when it fails.
Task<std::optional<QString>> line(QStringList arguments, QString folder);

/// A path as an argument that means this file alone, and is no pattern for others.
QString literal(const QString &path);

/// The top folder of the repository.
Task<std::optional<QString>> root(QString folder);
Task<std::optional<QString>> head(QString folder);
Task<std::optional<QString>> branch(QString folder);

Task<Result<bool>> hasChanges(QString folder);

/// Whether comparing files would start a program that only the repository's own settings name, and
/// the user hasn't told any agent to trust the folder.
Task<bool> startsPrograms(QString folder);

/// Where a job starts from.
struct Snapshot {
    QString base;            ///< a commit that holds also what was not committed yet
    QSet<QString> untracked; ///< the files that git did not know

    bool operator==(const Snapshot &) const = default;
};
/// Touches neither files nor index. Absent in a repository without a commit, and when git can't
/// record what is not committed yet, as during a merge.
Task<std::optional<Snapshot>> snapshot(QString folder);

/// The last commit with these files as they are now, for restore().
Task<std::optional<QString>> commitOf(QStringList paths, QString folder);
/// Gives these files back what they held in a commit; those that it doesn't have are removed.
Task<Result<>> restore(QStringList paths, QString commit, QString folder);

/// What has changed since a snapshot.
Task<Result<DiffStats>> stats(QString folder, Snapshot since);
/// The same as text, with the names of all untracked files at its end.
Task<Result<QString>> diffText(QString folder, QString base);

/// What the repository's hooks may take: some run all tests.
inline constexpr milliseconds timeForHooks = 15min;

/// Commits these files alone; without any, it fails.
Task<ProcessResult> commit(QList<FileChange> files, QString folder, QString message,
                           Completion<> stop = {});
Task<ProcessResult> commitAll(QString folder, QString message);

/// Sends the current branch to the repository it came from.
Task<ProcessResult> push(QString folder, Completion<> stop = {});
/// Opens a pull request for the current branch.
Task<ProcessResult> pullRequest(QString folder);

/// In one line why a command failed.
QString reason(const ProcessResult &result);
/// What a command has printed, or that reason.
Result<QString> outputOf(const ProcessResult &result);

} // namespace vebo::Git
