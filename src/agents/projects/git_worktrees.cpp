/*
 * Takes a job's worktree from its creation to its merge or removal by running git in the main
 * checkout and in the worktree. addWorktree notes in git's config which branch was checked out at
 * the time, and startOf reads it back. isUntouched and mergeState look without changing any files,
 * while merge joins the committed work into the main checkout and resets what has stopped half
 * way. removeWorktree relies on git to refuse what would lose work.
 */
#include "agents/projects/git_worktrees.h"

#include <QDir>
#include <QSaveFile>

#include "agents/projects/folder_trust.h"
#include "agents/projects/git_snapshots.h"
#include "agents/projects/ignored_files.h"
#include "agents/projects/worktree_policy.h"
#include "base/text.h"

namespace vebo::Git {

namespace {

/// Where that fails, the worktrees only show among the untracked files.
void excludeWorktrees(const QString &path) {
    // A file that exists but can't be read is left alone, as writing would replace what it holds.
    QFile old(path);
    if (old.exists() && !old.open(QFile::ReadOnly))
        return;
    const auto content = WorktreePolicy::exclude(old.isOpen() ? old.readAll() : QByteArray());
    if (!content)
        return;
    QDir().mkpath(QFileInfo(path).path());
    if (QSaveFile file(path); file.open(QFile::WriteOnly) && file.write(*content) >= 0)
        file.commit();
}

/// Whether the repository brings along the place for worktrees, perhaps as a link to elsewhere.
Task<bool> placesWorktrees(QString root) {
    for (const char *folder : {"/.vebo", "/.vebo/worktrees"})
        if (QFileInfo(root + folder).isSymLink())
            co_return true;
    // When git fails the value is absent, which also differs from "", so the answer is yes and no
    // worktree is added.
    co_return co_await line({"ls-files", "--", ".vebo"}, root) != "";
}

/// Its status is 1 when no merge is open.
Task<ProcessResult> mergeHead(const QString &folder) {
    return run({"rev-parse", "--quiet", "--verify", "MERGE_HEAD"}, folder);
}

Task<bool> hasStaged(QString folder) {
    co_return (co_await run({"diff", "--cached", "--quiet"}, folder)).status != 0;
}

/// Kept by git as long as the branch itself.
QString startKey(const WorktreeInfo &worktree) {
    return "branch." + worktree.branch + ".startedOn";
}

MergeOutcome failed(const QString &reason) {
    return {.kind = MergeOutcome::Kind::failed, .reason = reason};
}

Task<bool> isClean(QString folder) {
    const Result<QStringList> changes = co_await uncommitted(folder);
    co_return changes && changes->isEmpty();
}

/// An agent may have gone on in a branch of its own.
Task<QString> revisionOf(WorktreeInfo worktree) {
    if (!WorktreePolicy::find(worktree.path) || co_await branch(worktree.path) == worktree.branch)
        co_return worktree.branch;
    co_return (co_await head(worktree.path)).value_or(worktree.branch);
}

} // namespace

Task<ProcessResult> addWorktree(WorktreeInfo worktree) {
    if (co_await placesWorktrees(worktree.root))
        co_return ProcessResult{1, {}, "the repository has a .vebo folder of its own"};
    // Git may answer with a relative path such as .git, which filePath joins to the root, or with
    // an absolute one, which it leaves as it is. The entry is made before the worktree, so that
    // the main checkout doesn't list it meanwhile.
    if (const auto common = co_await line({"rev-parse", "--git-common-dir"}, worktree.root))
        excludeWorktrees(QDir(worktree.root).filePath(*common + "/info/exclude"));
    QStringList add{"worktree", "add", "-b", worktree.branch, worktree.path, "HEAD"};
    // In a folder that the user has trusted with neither agent, no hook such as post-checkout may
    // run.
    if (!FolderTrust::byClaude(worktree.root) && !FolderTrust::byCodex(worktree.root))
        add = QStringList{"-c", "core.hooksPath=/dev/null"} + add;
    const ProcessResult added = co_await run(add, worktree.root);
    if (const auto start = co_await branch(worktree.root); start && added.status == 0)
        co_await run({"config", startKey(worktree), *start}, worktree.root);
    co_return added;
}

Task<std::optional<QString>> startOf(WorktreeInfo worktree) {
    return line({"config", startKey(worktree)}, worktree.root);
}

Task<> removeWorktree(WorktreeInfo worktree) {
    // Git looks for changes with its `status`, which the user may have told to hide new files.
    const QStringList remove{"-c", "status.showUntrackedFiles=normal", "worktree", "remove"};
    const ProcessResult removed = co_await run(remove + QStringList{worktree.path}, worktree.root);
    // It always refuses to remove one with submodules.
    if (removed.status != 0 && co_await isClean(worktree.path))
        co_await run(remove + QStringList{"--force", worktree.path}, worktree.root);
    // Comes last, since git doesn't delete a branch that a worktree still has checked out.
    co_await run({"branch", "-d", worktree.branch}, worktree.root);
}

Task<bool> isUntouched(WorktreeInfo worktree) {
    if (!co_await isClean(worktree.path))
        co_return false;
    // The worktree may be on another branch than its own, so both tips must be in the main
    // checkout's HEAD. Without a head the revision is empty, git fails, and the answer is no.
    for (const QString &revision :
         {worktree.branch, (co_await head(worktree.path)).value_or(QString())})
        if ((co_await run({"merge-base", "--is-ancestor", revision, "HEAD"}, worktree.root)).status)
            co_return false;
    const auto ignored = co_await IgnoredFiles::list(worktree.path);
    co_return ignored && ignored->isEmpty();
}

Task<QStringList> mergeState(WorktreeInfo worktree) {
    const QString root = worktree.root;
    const auto work = co_await snapshot(worktree.path, [](const QString &) { return true; });
    const QString commit = work ? work->commit : worktree.branch;
    // The tree stands for the content alone: snapshots of the same work at different times have
    // commits with different ids, as these hold the time.
    QStringList state{(co_await head(worktree.path)).value_or(QString()),
                      (co_await line({"rev-parse", commit + "^{tree}"}, root)).value_or(QString())};
    const ProcessResult merged = co_await run(
        {"merge-tree", "--write-tree", "-z", "--name-only", "--no-messages", "HEAD", commit}, root);
    state += names(merged).mid(1); // the conflicts
    state += names(co_await run({"diff", "--cached", "--name-only", "-z"}, root));
    const QStringList open = (co_await uncommitted(root)).value_or(QStringList());
    for (const FileChange &file :
         (co_await stats("HEAD", commit, root)).value_or(DiffStats()).files)
        if (open.contains(file.path))
            state += file.path;
    co_return state;
}

Task<MergeOutcome> merge(WorktreeInfo worktree, Completion<> stop) {
    const QString root = worktree.root;
    const ProcessResult open = co_await mergeHead(root);
    if (open.status == 0)
        co_return failed(localized("nel progetto c'è già un merge aperto.",
                                   "another merge is still open in the project."));
    if (open.status != 1)
        co_return failed(reason(open));
    if (co_await branch(root) == "HEAD") // as in a rebase, whose abort would drop the merge
        co_return failed(
            localized("il progetto non è su nessun branch.", "the project isn't on any branch."));

    const QString revision = co_await revisionOf(worktree);
    // MERGE_HEAD holds an id, so a branch name has to be resolved before the two can be compared.
    const QString commit = (co_await line({"rev-parse", revision}, root)).value_or(revision);
    // Staged changes after the merge prove that it has begun only if there were none before.
    const bool mayBegin = !co_await hasStaged(root);
    // --no-ff makes a merge commit even where a fast-forward would do, and --no-autostash keeps
    // git from setting the user's changes aside, whatever the settings say.
    const ProcessResult result =
        co_await run({"merge", "--no-ff", "--no-edit", "--no-autostash", revision}, root,
                     timeForHooks, {}, stop);
    if (result.status == 0)
        co_return MergeOutcome{.kind = MergeOutcome::Kind::merged};
    const bool hasBegun = (co_await mergeHead(root)).output.trimmed() == commit ||
                          (mayBegin && co_await hasStaged(root)); // git notes it after a hook
    // Git has refused at the outset. The reset below must not run then, since it would drop what
    // the user has staged.
    if (!hasBegun)
        co_return failed(reason(result));

    // It has stopped half way: at conflicts, or at a hook.
    const auto unmerged = co_await line({"diff", "--name-only", "--diff-filter=U"}, root);
    // The conflicts are listed before this, as it clears them from the index. Changes that were
    // never staged are kept.
    if (const ProcessResult aborted = co_await run({"reset", "--merge"}, root); aborted.status != 0)
        co_return failed(reason(aborted));
    if ((co_await run({"merge-base", "--is-ancestor", commit, "HEAD"}, root)).status == 0)
        co_return MergeOutcome{.kind = MergeOutcome::Kind::merged}; // before that hook
    // Without files in conflict, it was a hook, the time limit or `stop` that ended the merge, so
    // the command's own reason is given.
    if (unmerged.value_or(QString()).isEmpty())
        co_return failed(reason(result));
    co_return MergeOutcome{.kind = MergeOutcome::Kind::conflicts};
}

} // namespace vebo::Git
