/*
 * Follows a job's worktree from its creation through the merge into the user's branch to its
 * removal. The fixture commits two files, adds the worktree and commits a change to a.txt in it,
 * so each test using it starts with something to merge. The tests then vary what the user or the
 * agent has done meanwhile and check that uncommitted work, an open merge and folders outside the
 * project stay untouched.
 */
#include "agents/projects/git_worktrees.h"

#include "agents/projects/worktree_policy.h"
#include "agents/tests/repository.h"
#include "testing/run_task.h"

using namespace vebo;
using enum Git::MergeOutcome::Kind;

namespace {

/// A worktree whose branch has changed a.txt, and a user who is changing mine.txt.
struct GitWorktreesTest : testing::Test {
    // The order matters: the new branch needs a commit to start from, and the agent's "commit -a"
    // takes in only tracked files, which a.txt is by then.
    void SetUp() override {
        repository.write("a.txt", "1\n");
        repository.write("mine.txt", "1\n");
        repository.commitAll();
        ASSERT_EQ(runTask(Git::addWorktree(worktree)).status, 0);
        repository.write(inside + "a.txt", "agent\n");
        repository.git({"-C", worktree.path, "commit", "-qam", "agent"});
    }

    // Changes the same line as the agent did, so a merge after this ends in a conflict.
    void changeOnMain() const {
        repository.write("a.txt", "user\n");
        repository.commitAll();
    }
    Git::MergeOutcome merge() const { return runTask(Git::merge(worktree)); }
    QString status() const { return repository.git({"status", "--porcelain"}); }
    // Git keeps MERGE_HEAD for as long as a merge is unfinished. A missing file reads as empty.
    bool isMerging() const { return !repository.read(".git/MERGE_HEAD").isEmpty(); }

    const Repository repository;
    // Built from the repository's path, so it has to be declared after it.
    const WorktreeInfo worktree = WorktreePolicy::info(repository.path(), 7, "ab12cd");
    // The same folder as worktree.path but relative to the repository, as write and read take it.
    // It must match the number and the suffix given above.
    const QString inside = ".vebo/worktrees/job-7-ab12cd/";
};

} // namespace

TEST(WorktreePolicy, AddsItsLineOnce) {
    // The result is the whole new text, or nothing if the line is already there. A last line
    // without an end gets one first, and spaces or tabs around an existing entry don't matter.
    EXPECT_EQ(WorktreePolicy::exclude(""), ".vebo/\n");
    EXPECT_EQ(WorktreePolicy::exclude("*.o"), "*.o\n.vebo/\n");
    EXPECT_EQ(WorktreePolicy::exclude("a\n\t.vebo/ \nb"), std::nullopt);
}

TEST_F(GitWorktreesTest, ComesAndGoesUnseen) {
    EXPECT_EQ(status(), "");
    EXPECT_EQ(WorktreePolicy::find(worktree.path + "/src"), worktree);
    // The branch doesn't touch this file, so an unstaged change in it must neither stop the merge
    // nor be lost.
    repository.write("mine.txt", "not committed\n");

    EXPECT_EQ(merge().kind, merged);
    runTask(Git::removeWorktree(worktree));
    EXPECT_EQ(repository.read("a.txt"), "agent\n");
    // The output comes trimmed: git prints a space before the M for a change that isn't staged. A
    // staged one would have two spaces after it.
    EXPECT_EQ(status(), "M mine.txt");
    EXPECT_EQ(WorktreePolicy::find(worktree.path), std::nullopt);
    EXPECT_EQ(repository.git({"branch"}), "* main");
    // The branch went with the worktree, so git no longer knows the name.
    EXPECT_EQ(merge().reason, "merge: vebo/job-7-ab12cd - not something we can merge");
}

TEST(Worktrees, StandOnlyWhereVeboPutsThem) {
    const QTemporaryDir outside;
    for (const char *link : {"/.vebo", "/.vebo/worktrees"}) {
        const Repository repository;
        repository.write("a.txt", "1\n");
        // Creates only the parent of the link: the project itself in the first round, .vebo in the
        // second.
        QDir().mkpath(QFileInfo(repository.path() + link).path());
        ASSERT_TRUE(QFile::link(outside.path(), repository.path() + link));
        repository.commitAll();
        const WorktreeInfo worktree = WorktreePolicy::info(repository.path(), 7, "ab12cd");
        EXPECT_NE(runTask(Git::addWorktree(worktree)).status, 0) << link;
        // The link is gone from the disk but still committed, so it has to be refused there as
        // well.
        QFile::remove(repository.path() + link);
        EXPECT_NE(runTask(Git::addWorktree(worktree)).status, 0) << "git would bring it back";
        EXPECT_TRUE(QDir(outside.path()).isEmpty());
    }
}

TEST_F(GitWorktreesTest, IsNotRemovedWithWorkInIt) {
    // This setting hides new files from a plain git status. Going by that, the worktree would look
    // empty of work and new.txt would be lost.
    repository.git({"config", "status.showUntrackedFiles", "no"});
    repository.write(inside + "new.txt", "x");
    EXPECT_FALSE(runTask(Git::uncommitted(worktree.path)).value().isEmpty());
    runTask(Git::removeWorktree(worktree));
    EXPECT_EQ(repository.read(inside + "new.txt"), "x");
}

TEST_F(GitWorktreesTest, MergesWhereTheAgentHasGoneOn) {
    // From here the agent's commits no longer move the branch. The merge has to take what the
    // worktree has checked out, or "later" would be missing.
    repository.git({"-C", worktree.path, "checkout", "-q", "--detach"});
    repository.write(inside + "a.txt", "later\n");
    repository.git({"-C", worktree.path, "commit", "-qam", "later"});
    EXPECT_EQ(merge().kind, merged);
    EXPECT_EQ(repository.read("a.txt"), "later\n");
}

TEST_F(GitWorktreesTest, AbortsItsOwnMerge) {
    // This hook runs only when a merge commit is being made. Main hasn't moved, so git could
    // simply fast-forward; the hook's message as the reason shows that it doesn't.
    repository.hook("pre-merge-commit", "echo Not today >&2; exit 1");
    EXPECT_EQ(merge().reason, "Not today");
    EXPECT_FALSE(isMerging());
    EXPECT_EQ(status(), "");

    changeOnMain();
    repository.write("mine.txt", "not committed\n");
    // The conflict comes before the hook gets its turn. Aborting must also keep the user's edit of
    // mine.txt.
    EXPECT_EQ(merge().kind, conflicts);
    EXPECT_FALSE(isMerging());
    EXPECT_EQ(status(), "M mine.txt");
}

TEST_F(GitWorktreesTest, LeavesTheUsersOwnMergeAlone) {
    changeOnMain();
    repository.git({"merge", worktree.branch});
    // Resolved but not committed, so the merge is still open, and aborting it would throw this
    // text away.
    repository.write("a.txt", "resolved by hand\n");
    EXPECT_EQ(merge().reason, "another merge is still open in the project.");
    EXPECT_TRUE(isMerging());
    EXPECT_EQ(repository.read("a.txt"), "resolved by hand\n");
}

TEST_F(GitWorktreesTest, LeavesWhatTheUserHasNotCommittedAlone) {
    // With this setting git would stash the user's changes and merge anyway, so the merge has to
    // fail in spite of it.
    repository.git({"config", "merge.autoStash", "true"});
    // The branch changes a.txt but not mine.txt. A staged change stops the merge in both cases,
    // and the staged and the later version must each survive.
    for (const char *file : {"a.txt", "mine.txt"}) {
        repository.git({"reset", "-q", "--hard"});
        repository.write(file, "staged\n");
        repository.git({"add", file});
        repository.write(file, "staged, then changed\n");
        EXPECT_EQ(merge().kind, failed);
        EXPECT_EQ(repository.read(file), "staged, then changed\n");
        // A colon before the name asks git for the staged version.
        EXPECT_EQ(repository.git({"show", QString(":") + file}), "staged");
    }
    repository.git({"checkout", "-qf", "--detach"});
    EXPECT_EQ(merge().reason, "the project isn't on any branch.");
}
