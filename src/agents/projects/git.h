#pragma once

#include <QStringList>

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

/// Files by their names alone, which are no patterns for others: the input of a command that ends
/// with `fromInput`.
QByteArray pathspec(const QStringList &paths);
inline const QStringList fromInput{"--pathspec-from-file=-", "--pathspec-file-nul"};

/// The same with an index of its own.
Task<ProcessResult> runWithIndex(QString index, QStringList arguments, QString folder,
                                 QByteArray input = {});

/// What a command lists with -z.
QStringList names(const ProcessResult &list);

/// The top folder of the repository.
Task<std::optional<QString>> root(QString folder);
Task<std::optional<QString>> head(QString folder);
Task<std::optional<QString>> branch(QString folder);

/// The files whose changes aren't committed, new ones too.
Task<Result<QStringList>> uncommitted(QString folder);
Task<bool> isMerging(QString folder);
/// The files in which an open merge has met conflicts, whether they are resolved or not.
Task<QStringList> conflicts(QString folder);
Task<bool> hasServer(QString folder);
/// The files in commits that no server is known to have.
Task<QStringList> unpushed(QString folder);

/// Whether comparing files would start a program that only the repository's own settings name, and
/// the user hasn't told any agent to trust the folder.
Task<bool> startsPrograms(QString folder);

/// What the repository's hooks may take: some run all tests.
inline constexpr milliseconds timeForHooks = 15min;

/// Commits these files alone; without any, it fails. Those that resolve the conflicts of a merge
/// are committed with it. When it fails, as much is staged as before.
Task<ProcessResult> commit(QStringList paths, QString folder, QString message,
                           Completion<> stop = {});
Task<ProcessResult> commitAll(QString folder, QString message, Completion<> stop = {});

/// Whether the current branch has commits that no server is known to have, nor that other checkout.
Task<bool> isAhead(QString folder, std::optional<QString> other = {});
/// Sends the current branch to the repository it came from.
Task<ProcessResult> push(QString folder, Completion<> stop = {});
/// Opens a pull request for the current branch.
Task<ProcessResult> pullRequest(QString folder);

/// In one line why a command failed.
QString reason(const ProcessResult &result);
/// What a command has printed, or that reason.
Result<QString> outputOf(const ProcessResult &result);

} // namespace vebo::Git
