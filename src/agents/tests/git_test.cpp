#include "agents/projects/git.h"

#include "agents/tests/repository.h"
#include "testing/run_task.h"
#include "testing/user_programs.h"

using namespace vebo;
using enum FileChange::Status;

namespace {

class GitTest : public testing::Test {
protected:
    Git::Snapshot snapshot() const { return runTask(Git::snapshot(repository.path())).value(); }
    QList<FileChange> changes(const Git::Snapshot &since) const {
        return runTask(Git::stats(repository.path(), since)).files;
    }

    Repository repository;
};

} // namespace

TEST_F(GitTest, KnowsWhereAFolderBelongs) {
    const QTemporaryDir outside;
    EXPECT_EQ(runTask(Git::root(outside.path())), std::nullopt);
    EXPECT_EQ(runTask(Git::hasChanges(outside.path())), std::nullopt);
    EXPECT_EQ(runTask(Git::snapshot(outside.path())), std::nullopt);
    EXPECT_EQ(runTask(Git::snapshot(repository.path())), std::nullopt) << "it has no commit yet";

    repository.write("src/a.txt", "a\n");
    EXPECT_EQ(runTask(Git::root(repository.path() + "/src")), repository.path());
    EXPECT_EQ(runTask(Git::hasChanges(repository.path())), true);
    repository.commitAll();
    EXPECT_EQ(runTask(Git::hasChanges(repository.path())), false);
    EXPECT_EQ(runTask(Git::branch(repository.path())), "main");
}

TEST_F(GitTest, CountsOnlyWhatHasChangedSinceTheSnapshot) {
    for (const char *name : {"mine.txt", "perché.txt", "old.txt"})
        repository.write(name, "1\n2\n");
    repository.commitAll();
    repository.write("mine.txt", "1\n2\nnot committed\n");
    repository.write("draft.txt", "nor is this\n");
    const Git::Snapshot start = snapshot();
    EXPECT_EQ(changes(start), QList<FileChange>());
    EXPECT_EQ(repository.git({"stash", "list"}), "");

    repository.write("perché.txt", "1\n");
    repository.write("a b.txt", "new\n");
    repository.remove("old.txt");
    EXPECT_EQ(changes(start),
              (QList<FileChange>{
                  {"old.txt", deleted, 0, 2}, {"perché.txt", modified, 0, 1}, {"a b.txt", added}}));
    const QString text = runTask(Git::diffText(repository.path(), start.base));
    EXPECT_TRUE(text.contains("\n-2\n"));
    EXPECT_TRUE(text.endsWith("\nnew file: a b.txt\nnew file: draft.txt")) << qPrintable(text);
}

TEST_F(GitTest, StartsFromTheLastCommitDuringAMerge) {
    repository.write("a.txt", "1\n");
    repository.commitAll();
    repository.git({"checkout", "-qb", "other"});
    repository.write("a.txt", "2\n");
    repository.commitAll();
    repository.git({"checkout", "-q", "main"});
    repository.write("a.txt", "3\n");
    repository.commitAll();
    repository.git({"merge", "other"});
    EXPECT_EQ(snapshot().base, repository.git({"rev-parse", "HEAD"}));
}

TEST_F(GitTest, CommitsTheFilesOfAJobAndNoOthers) {
    repository.write("old.txt", "1\n");
    repository.write("gone.txt", "1\n");
    repository.commitAll();
    const Git::Snapshot start = snapshot();
    repository.git({"rm", "-q", "old.txt"});
    repository.remove("gone.txt");
    repository.write(":(exclude)x", "a name that could mean all others\n");
    const QList<FileChange> files = changes(start);
    ASSERT_EQ(files.size(), 3);
    repository.write("mine.txt", "not for this commit\n");

    EXPECT_EQ(runTask(Git::commit(files, repository.path(), "Vebo: tidy up")).status, 0);
    EXPECT_EQ(repository.git({"show", "--name-status", "--format=%s"}),
              "Vebo: tidy up\n\nA\t:(exclude)x\nD\tgone.txt\nD\told.txt");
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "?? mine.txt");

    EXPECT_EQ(runTask(Git::commitAll(repository.path(), "all")).status, 0);
    const auto nothing = runTask(Git::commitAll(repository.path(), "again"));
    EXPECT_NE(nothing.status, 0);
    EXPECT_EQ(Git::reason(nothing), "On branch main");
}

TEST(Git, TellsWhyACommandFailed) {
    EXPECT_EQ(Git::reason({1, "out", "hint: a\n\n  hint: b\nfatal: no\n"}), "fatal: no");
    EXPECT_EQ(Git::reason({1, "out", "hint: a"}), "out");
    EXPECT_EQ(Git::reason({1, "", "hint: a"}), "git failed");
    UserPrograms::remove("gh");
    EXPECT_EQ(runTask(Git::pullRequest("/")).error, "gh not installed");
}
