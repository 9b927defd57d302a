/*
 * Records the work in a checkout as commits that no branch points to, and compares, merges or
 * takes back what lies between two of them. snapshot builds its commit through an index in a
 * temporary folder, so that the user's own index stays as it is. withMerges, withChanges and
 * without work on commits and trees alone and leave the three-way merging to git merge-tree.
 * restore is what writes to the files of the checkout, and it then sets the index right.
 */
#include "agents/projects/git_snapshots.h"

#include <QFileInfo>
#include <QRegularExpression>
#include <QTemporaryDir>

#include "agents/projects/diff_summary.h"
#include "agents/projects/git.h"

namespace vebo::Git {

namespace {

// Sets no branch or tag, so the returned id is the way to the commit. Signing is off, as it could
// wait for a passphrase.
Task<std::optional<QString>> commitTree(QString tree, QStringList parents, QString folder) {
    QStringList arguments{"commit-tree", "--no-gpg-sign", "-m", "Snapshot", tree};
    for (const QString &parent : parents)
        arguments << "-p" << parent;
    return line(arguments, folder);
}

/// All that git tracks, and these files, as they are now. ("git stash create" would look for
/// changes in the submodules, too.)
Task<std::optional<QString>> commitOfNow(QStringList untracked, QString folder) {
    const auto last = co_await head(folder);
    if (!last)
        co_return std::nullopt;
    // Compares the files on disk with the last commit, whether staged or not. Without renames, a
    // moved file shows under both names, so that its old one is removed too.
    const ProcessResult changed =
        co_await run({"diff", "--name-only", "-z", "--no-renames", "HEAD"}, folder);
    if (changed.status != 0) // the last commit would pass the user's own changes off as the agent's
        co_return std::nullopt;
    const QByteArray paths = (names(changed) + untracked).join(QChar::Null).toUtf8();
    if (paths.isEmpty())
        co_return last;
    const QTemporaryDir place;
    const QString index = place.filePath("index");
    // Takes each path as it is on disk: --add lets in those that the index doesn't have yet,
    // --remove drops those that are gone.
    const QStringList update{"update-index", "-z", "--add", "--remove", "--stdin"};
    if ((co_await runWithIndex(index, {"read-tree", *last}, folder)).status != 0 ||
        (co_await runWithIndex(index, update, folder, paths + '\0')).status != 0)
        co_return std::nullopt;
    const ProcessResult tree = co_await runWithIndex(index, {"write-tree"}, folder);
    if (tree.status != 0)
        co_return std::nullopt;
    co_return co_await commitTree(tree.output.trimmed(), {*last}, folder);
}

/// An agent may have staged them. A merge needs all but what is in conflict.
Task<> unstage(QStringList paths, QString folder) {
    // Outside of a merge, the entries go back to HEAD. During one that would lose what the merge
    // brought, so files in conflict are marked as unresolved again and the others are staged as
    // they now stand on disk.
    if (!co_await isMerging(folder)) {
        co_await run(QStringList{"reset", "-q"} + fromInput, folder, 30s, pathspec(paths));
        co_return;
    }
    for (const QString &path : co_await conflicts(folder))
        if (paths.removeOne(path))
            co_await run({"update-index", "--unresolve", "--", path}, folder);
    const QStringList update{"update-index", "-z", "--add", "--remove", "--stdin"};
    co_await run(update, folder, 30s, paths.join(QChar::Null).toUtf8());
}

} // namespace

Task<std::optional<Snapshot>> snapshot(QString folder,
                                       std::function<bool(const QString &path)> isPart) {
    // With -z, git prints names as they are, whatever they hold.
    const ProcessResult others =
        co_await run({"ls-files", "-z", "--others", "--exclude-standard"}, folder);
    if (others.status != 0)
        co_return std::nullopt;
    Snapshot now;
    QStringList parts;
    for (const QString &path : names(others))
        if (isPart && isPart(path))
            parts.append(path);
        else
            now.untracked.insert(path);
    const auto commit = co_await commitOfNow(parts, folder);
    if (!commit)
        co_return std::nullopt;
    now.commit = *commit;
    co_return now;
}

Task<QString> withOpenMerge(QString folder) {
    if (!co_await isMerging(folder))
        co_return QString("HEAD");
    const QStringList merge{"merge-tree",    "--write-tree", "-z",
                            "--no-messages", "HEAD",         "MERGE_HEAD"};
    const QStringList treeAndConflicts = names(co_await run(merge, folder));
    // The tree comes first in the output, even with conflicts, and its id serves where git
    // compares commits. Without any output HEAD remains.
    co_return treeAndConflicts.value(0, "HEAD");
}

Task<Result<DiffStats>> stats(QString from, QString to, QString folder) {
    const auto diff = [&](const QString &format) {
        return run({"diff", "-z", format, "--no-renames", from, to, "--"}, folder);
    };
    const QString numstat = CO_TRY(outputOf(co_await diff("--numstat")));
    const QString nameStatus = CO_TRY(outputOf(co_await diff("--name-status")));
    co_return DiffSummary::parse(numstat, nameStatus);
}

Task<Result<QString>> diffText(QString from, QString to, QStringList paths, QString folder) {
    QStringList diff{"diff", "--no-color", "--no-ext-diff", "--no-renames", from, to, "--"};
    for (const QString &path : paths)
        diff.append(":(literal)" + path);
    co_return outputOf(co_await run(diff, folder));
}

Task<int> moves(QString folder) {
    const auto count = co_await line({"rev-list", "--walk-reflogs", "--count", "HEAD"}, folder);
    co_return count.value_or(QString()).toInt();
}

Task<QString> withMerges(QString commit, int latestMoves, QString folder) {
    // A rebase picks the own commits once more.
    static const QRegularExpression merge(R"(^(merge|pull)\b(?!.*\((pick|continue|finish)\)))");
    if (latestMoves <= 0)
        co_return commit;
    const auto log = co_await line({"log", "--walk-reflogs", "--format=%H %P%x09%gs", "--max-count",
                                    QString::number(latestMoves), "HEAD"},
                                   folder);
    for (const QString &move : log.value_or(QString()).split('\n')) {
        // Behind the tab stands the reflog's subject: "merge topic: Fast-forward" counts, while
        // "commit: fix merge" and "pull --rebase (pick): fix" don't.
        if (!move.section('\t', 1).contains(merge))
            continue;
        const QStringList commits = move.section('\t', 0, 0).split(' '); // itself, then its parents
        const QString merged = commits.value(2, commits.first());
        const auto tree = co_await line({"merge-tree", "--write-tree", commit, merged}, folder);
        const auto both =
            tree ? co_await commitTree(*tree, {commit, merged}, folder) : std::nullopt;
        // With a conflict merge-tree fails, so line() gives nothing and this merge is skipped,
        // while the next ones still get their turn.
        commit = both.value_or(commit);
    }
    co_return commit;
}

Task<QString> withChanges(QString commit, QString from, QString to, QStringList paths,
                          QString folder) {
    // Each round builds a tree that is `from` with these paths as in `to`, and merges that
    // difference into `commit`. A file that conflicts is taken off the list and the rest tried
    // again, so the loop ends at the latest when no path is left.
    while (!paths.isEmpty()) {
        const QTemporaryDir place;
        const QString index = place.filePath("index");
        co_await runWithIndex(index, {"read-tree", from}, folder);
        co_await runWithIndex(index, QStringList{"restore", "--source", to, "--staged"} + fromInput,
                              folder, pathspec(paths));
        const ProcessResult changed = co_await runWithIndex(index, {"write-tree"}, folder);
        // The usual order is turned round: going "back" from `from` to the new tree brings in what
        // was done up to `to`.
        const auto both = co_await without(changed.output.trimmed(), from, commit, paths, folder);
        if (both)
            co_return (co_await commitTree(*both, {commit}, folder)).value_or(commit);
        if (both.error().code != Error::Code::refused || !paths.removeOne(both.error().message))
            break;
    }
    co_return commit;
}

Task<Result<QString>> without(QString from, QString to, QString now, QStringList paths,
                              QString folder) {
    // Two ways to go on from `to`: what was done since, and back to `from`.
    const auto since = co_await commitTree(now + "^{tree}", {to}, folder);
    const auto back = co_await commitTree(from + "^{tree}", {to}, folder);
    const ProcessResult merged = co_await run({"-c", "merge.renames=false", "merge-tree",
                                               "--write-tree", "-z", "--name-only", "--no-messages",
                                               since.value_or(QString()), back.value_or(QString())},
                                              folder);
    const QStringList treeAndConflicts = names(merged);
    // Status 1 means conflicts, but the tree is printed all the same; above that git itself has
    // failed.
    if (merged.status > 1 || treeAndConflicts.isEmpty())
        co_return failure(Error::Code::unavailable, reason(merged));
    for (const QString &path : treeAndConflicts.sliced(1))
        if (paths.contains(path))
            co_return failure(Error::Code::refused, path);
    co_return treeAndConflicts.first();
}

Task<Result<>> restore(QStringList paths, QString commit, QString folder) {
    const ProcessResult known =
        co_await run({"ls-tree", "-r", "-z", "--name-only", "--full-tree", commit}, folder);
    // An unknown commit ends it here, before any file is touched.
    CO_TRY(outputOf(known));
    const QStringList there = names(known);
    const QSet<QString> inCommit(there.begin(), there.end());
    QStringList kept, gone;
    for (const QString &path : paths)
        (inCommit.contains(path) ? kept : gone).append(path);
    if (!kept.isEmpty())
        CO_TRY(outputOf(
            co_await run(QStringList{"restore", "--source", commit, "--worktree"} + fromInput,
                         folder, 30s, pathspec(kept))));
    for (const QString &path : gone)
        if (QFileInfo::exists(folder + '/' + path) && !QFile::remove(folder + '/' + path))
            co_return failure(Error::Code::unavailable, path);
    // The index comes last, since during a merge it takes the files from disk as they have just
    // been restored.
    co_await unstage(paths, folder);
    co_return Result<>();
}

} // namespace vebo::Git
