/*
 * Drives the Git functions against real repositories in temporary folders and checks the results
 * both directly and through plain git commands. The usual path is to take a snapshot, change
 * files, then compare a second snapshot with the first. runTask waits for each asynchronous call,
 * so a step sees the finished effect of the one before. Several tests break the repository on
 * purpose, with locks, failing filters, hooks or missing objects, to pin down what happens when
 * git can't do its work.
 */
#include "agents/projects/git_snapshots.h"

#include "agents/projects/git.h"
#include "agents/tests/folder_trust.h"
#include "agents/tests/repository.h"
#include "testing/run_task.h"
#include "testing/user_programs.h"

using namespace vebo;
using enum FileChange::Status;

namespace {

// Each test gets its own fixture and so its own repository. The helpers unwrap results with
// value(), so they suit only steps that must succeed; a test that expects no result calls Git
// directly.
class GitTest : public testing::Test {
protected:
    Git::Snapshot snapshot() const { return runTask(Git::snapshot(repository.path())).value(); }
    /// With the files that are new since then.
    QString now(const Git::Snapshot &since) const {
        // The filter leaves out files that were already untracked at the first snapshot. Without
        // it, an old draft would look like a file added since.
        return runTask(Git::snapshot(repository.path(),
                                     [since](const QString &path) {
                                         return !since.untracked.contains(path);
                                     }))
            .value()
            .commit;
    }
    QList<FileChange> changes(const Git::Snapshot &since) const {
        // Takes a new snapshot on each call, so the result describes the files as they are at that
        // moment.
        return runTask(Git::stats(since.commit, now(since), repository.path())).value().files;
    }
    QStringList uncommitted() const { return runTask(Git::uncommitted(repository.path())).value(); }

    Repository repository;
};

} // namespace

TEST_F(GitTest, KnowsWhereAFolderBelongs) {
    const QTemporaryDir outside;
    EXPECT_EQ(runTask(Git::root(outside.path())), std::nullopt);
    EXPECT_FALSE(runTask(Git::uncommitted(outside.path())).has_value());
    EXPECT_EQ(runTask(Git::snapshot(outside.path())), std::nullopt);
    EXPECT_EQ(runTask(Git::snapshot(repository.path())), std::nullopt) << "it has no commit yet";

    repository.write("src/a.txt", "a\n");
    EXPECT_EQ(runTask(Git::root(repository.path() + "/src")), repository.path());
    // The file itself is named, not just its folder "src/", which is how git status shortens a new
    // folder by default.
    EXPECT_EQ(uncommitted(), QStringList("src/a.txt"));
    repository.commitAll();
    EXPECT_EQ(uncommitted(), QStringList());
    EXPECT_EQ(runTask(Git::branch(repository.path())), "main");
}

TEST_F(GitTest, CountsOnlyWhatHasChangedSinceTheSnapshot) {
    // The accent matters because git by default prints such names quoted and escaped.
    for (const char *name : {"mine.txt", "perché.txt", "old.txt"})
        repository.write(name, "1\n2\n");
    repository.commitAll();
    // Both changes come before the snapshot by different ways: the edit of a tracked file is part
    // of its commit, while the draft is only listed as untracked. Neither may count as a change
    // afterwards.
    repository.write("mine.txt", "1\n2\nnot committed\n");
    repository.write("draft.txt", "nor is this\n");
    const Git::Snapshot start = snapshot();
    EXPECT_EQ(changes(start), QList<FileChange>());
    // The user's own list of stashes must not show that a snapshot was taken.
    EXPECT_EQ(repository.git({"stash", "list"}), "");

    repository.write("perché.txt", "1\n");
    repository.write("a b.txt", "new\n");
    repository.remove("old.txt");
    // Numbers are lines added, then lines removed: old.txt loses both of its lines (0, 2), and
    // "perché.txt" goes from two lines to one (0, 1). The entries are in the order of their paths.
    EXPECT_EQ(changes(start), (QList<FileChange>{{"a b.txt", added, 1, 0},
                                                 {"old.txt", deleted, 0, 2},
                                                 {"perché.txt", modified, 0, 1}}));
    const QString text =
        runTask(Git::diffText(start.commit, now(start), {"perché.txt"}, repository.path())).value();
    EXPECT_TRUE(text.endsWith("\n-2\n")) << qPrintable(text);
}

TEST_F(GitTest, CommitsAMergeOnceItsConflictsAreResolved) {
    repository.write("a.txt", "1\n");
    repository.commitAll();
    repository.git({"checkout", "-qb", "other"});
    repository.write("a.txt", "2\n");
    repository.write("b.txt", "merged\n");
    repository.commitAll();
    repository.git({"checkout", "-q", "main"});
    repository.write("a.txt", "3\n");
    repository.commitAll();
    // Both branches changed the only line of a.txt, so git stops there with a conflict. b.txt
    // exists only on the other branch and is merged and staged without one.
    repository.git({"merge", "other"});
    const auto commit = [&](const QString &path) {
        return runTask(Git::commit({path}, repository.path(), "both"));
    };
    const Git::Snapshot start = snapshot();
    EXPECT_EQ(changes(start), QList<FileChange>());
    // Kept to show that the two refused commits below leave the index and the files as they were.
    const QString before = repository.git({"status", "--porcelain"});
    EXPECT_NE(commit("b.txt").status, 0) << "which has met no conflict";
    EXPECT_EQ(Git::reason(commit("a.txt")), "a.txt:1: leftover conflict marker");
    EXPECT_EQ(repository.git({"status", "--porcelain"}), before);

    repository.write("a.txt", "2 and 3\n");
    // The snapshot held the file with its markers: three marker lines and the two versions "3" and
    // "2", five lines in all. One line replaces them, hence 1 added and 5 removed.
    EXPECT_EQ(changes(start), (QList<FileChange>{{"a.txt", modified, 1, 5}}));
    // Plain git refuses to commit single paths during a merge. Naming a.txt must still conclude
    // the whole merge, which is why b.txt is then found in HEAD too.
    EXPECT_EQ(commit("a.txt").status, 0);
    EXPECT_EQ(repository.git({"show", "HEAD:b.txt"}), "merged");
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "");
}

TEST_F(GitTest, AFailedSnapshotCountsAsNone) {
    repository.write("a.txt", "1\n");
    repository.commitAll();
    QFile touched(repository.path() + "/a.txt");
    // Append opens the file for writing without emptying it, so only its time changes and not its
    // content.
    ASSERT_TRUE(touched.open(QFile::Append));
    touched.setFileTime(QDateTime::currentDateTime().addDays(-1), QFile::FileModificationTime);
    // The new time makes the file look changed until git compares the content. With nothing really
    // changed, the snapshot has to be HEAD itself.
    EXPECT_EQ(snapshot().commit, repository.git({"rev-parse", "HEAD"}));

    repository.write("a.txt", "the user's own\n");
    // A lock left in place keeps git from writing the index. The snapshot must still see the edit
    // instead of falling back to HEAD.
    repository.write(".git/index.lock", "");
    EXPECT_NE(snapshot().commit, repository.git({"rev-parse", "HEAD"}));
    // A required filter that fails makes git refuse to take in the file. The result must then be
    // no snapshot at all, because HEAD would pass off the user's edit as a later change.
    repository.git({"config", "filter.x.clean", "false"});
    repository.git({"config", "filter.x.required", "true"});
    repository.write(".git/info/attributes", "* filter=x\n");
    EXPECT_EQ(runTask(Git::snapshot(repository.path())), std::nullopt);
}

TEST_F(GitTest, TakesAnyNameOfAFile) {
    // Quotes, a tab, a backslash and a line break in one name: it breaks any reading of git's
    // output that splits at lines or takes quoted names literally.
    const QString odd = "a \"b\"\t\\c\n.txt";
    repository.write(odd, "1\n");
    repository.commitAll();
    const Git::Snapshot start = snapshot();
    repository.write(odd, "1\n2\n");
    repository.write("new " + odd, "1\n");
    const QList<FileChange> files = changes(start);
    EXPECT_EQ(files, (QList<FileChange>{{odd, modified, 1, 0}, {"new " + odd, added, 1, 0}}));
    // The names go from git's output back into a git command, so they have to survive both ways.
    EXPECT_EQ(runTask(Git::commit(uncommitted(), repository.path(), "odd")).status, 0);
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "");
}

TEST_F(GitTest, CommitsNeitherPastAHookNorWithoutFiles) {
    repository.write("a.txt", "1\n");
    repository.commitAll();
    repository.write("staged.txt", "the user's own\n");
    repository.git({"add", "staged.txt"});
    // With a file staged, a plain commit without paths would succeed and take the user's file
    // along. An empty list must fail instead.
    EXPECT_NE(runTask(Git::commit({}, repository.path(), "none")).status, 0);

    // The quiet diff exits with 1 as soon as a staged file matches the pattern, and that makes git
    // refuse the commit.
    repository.write(".git/hooks/pre-commit", "#!/bin/sh\ngit diff --cached --quiet -- '*.key'\n");
    // Git skips a hook that isn't executable, and the test would then prove nothing.
    QFile::setPermissions(repository.path() + "/.git/hooks/pre-commit",
                          QFile::ReadOwner | QFile::ExeOwner);
    repository.write("secret.key", "1\n");
    EXPECT_NE(runTask(Git::commit({"secret.key"}, repository.path(), "key")).status, 0);
    // Only the first commit is there, so neither refused attempt has left one behind.
    EXPECT_EQ(repository.git({"rev-list", "--count", "HEAD"}), "1");
}

TEST_F(GitTest, LeavesNothingStagedThatAHookHasTidiedUp) {
    repository.write("a.txt", "1\n");
    repository.write("list.txt", "a.txt\n");
    repository.commitAll();
    // The hook rewrites the file being committed and also stages list.txt, which the caller never
    // named.
    repository.hook("pre-commit",
                    "echo tidy >b.txt && ls *.txt >list.txt && git add b.txt list.txt");
    repository.write("mine.txt", "the user's own\n");
    repository.git({"add", "mine.txt"});
    repository.write("b.txt", "untidy\n");
    EXPECT_EQ(runTask(Git::commit({"b.txt"}, repository.path(), "b")).status, 0);
    EXPECT_EQ(repository.git({"show", "HEAD:b.txt"}), "tidy");
    // One entry is left: the user's file, still staged and not committed. b.txt and list.txt match
    // HEAD both in the index and on disk.
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "A  mine.txt");
}

TEST_F(GitTest, RunsNoProgramThatAnAgentHasSetUp) {
    Repository library;
    library.write("b.txt", "1\n");
    library.commitAll();
    repository.write("a.txt", "1\n");
    // Git by default refuses to clone a submodule from a local path, so this one command allows
    // it.
    repository.git({"-c", "protocol.file.allow=always", "submodule", "add", library.path(), "sub"});
    repository.commitAll();
    // Every program set up below creates this file, so its existence tells whether one of them
    // ran. Inside .git it doesn't count as a change to the project.
    const QString ran = repository.path() + "/.git/ran";
    // The closing # turns the arguments that git appends into a shell comment.
    repository.git({"config", "core.fsmonitor", "touch " + ran + " #"});
    repository.git({"config", "diff.x.textconv", "touch " + ran + "; cat"});
    repository.write(".git/info/attributes", "* diff=x\n");
    repository.hook("post-index-change", "touch " + ran.toUtf8());
    // A submodule has its own configuration and attributes, so settings that are overridden for
    // the outer repository alone would not reach this filter.
    repository.git({"-C", "sub", "config", "filter.x.clean", "touch " + ran + "; cat"});
    repository.write(".git/modules/sub/info/attributes", "* filter=x\n");

    repository.write("a.txt", "2\n");
    repository.write("sub/b.txt", "2\n"); // as long as before, so git has to read it
    // Clears what the setup itself may have set off, so that only the calls below can create the
    // file.
    QFile::remove(ran);
    const Git::Snapshot start = snapshot();
    repository.write("a.txt", "3\n");
    EXPECT_EQ(changes(start).size(), 1);
    EXPECT_TRUE(runTask(Git::diffText(start.commit, "HEAD", {}, repository.path())));
    EXPECT_FALSE(QFile::exists(ran));
    // These two are taken away before the commit. The textconv and the submodule's filter stay,
    // and commitAll must not start them either.
    repository.git({"config", "--unset", "core.fsmonitor"});
    QFile::remove(repository.path() + "/.git/hooks/post-index-change");
    EXPECT_EQ(runTask(Git::commitAll(repository.path(), "all")).status, 0);
    EXPECT_FALSE(QFile::exists(ran));
}

TEST_F(GitTest, FetchesNothingInTheBackground) {
    repository.write("a.txt", "1\n");
    repository.commitAll();
    const QString blob = repository.git({"rev-parse", "HEAD:a.txt"}).trimmed();
    repository.write("a.txt", "2\n");
    repository.commitAll();
    const QString ran = repository.path() + "/.git/ran";
    // Together these make the repository a partial clone, for which git fetches a missing object
    // from the promisor remote on demand. The upload program leaves the mark and then fails.
    const std::pair<const char *, QString> settings[] = {
        {"core.repositoryFormatVersion", "1"},
        {"extensions.partialClone", "origin"},
        {"remote.origin.promisor", "true"},
        {"remote.origin.url", repository.path()},
        {"remote.origin.uploadPack", "touch " + ran + "; false"}};
    for (const auto &[name, value] : settings)
        repository.git({"config", name, value});
    // Git keeps a loose object in a folder named by the first two digits of its id, under the
    // remaining digits. Without this one, the old side of the diff can't be read.
    QFile::remove(repository.path() + "/.git/objects/" + blob.left(2) + '/' + blob.mid(2));
    EXPECT_FALSE(runTask(Git::diffText("HEAD~1", "HEAD", {}, repository.path())));
    EXPECT_FALSE(QFile::exists(ran)) << "the settings name the program that would fetch it";
}

TEST_F(GitTest, KnowsWhoseProgramsWouldRewriteFiles) {
    // A command counts as harmless only as a whole: starting with git-lfs isn't enough when a
    // semicolon or a line break brings in a second command.
    const std::pair<const char *, bool> cases[] = {{"git-lfs clean -- %f", false},
                                                   {"git-lfs filter-process", false},
                                                   {"git-lfs x; y", true},
                                                   {"git-lfs clean -- %f\nsh x", true},
                                                   {"sh x", true}};
    for (const auto &[program, isForeign] : cases) {
        repository.git({"config", "filter.x.clean", program});
        EXPECT_EQ(runTask(Git::startsPrograms(repository.path())), isForeign) << program;
    }
    // The last case, "sh x", is still configured, so the answer changes through trust alone.
    trust(repository.path());
    EXPECT_FALSE(runTask(Git::startsPrograms(repository.path())));
    // The home folder outlives this test, so the trust is removed again. The check above is an
    // EXPECT, so this line is reached even if it fails.
    QFile::remove(QDir::homePath() + "/.claude.json");
}

TEST_F(GitTest, CommitsTheFilesOfAJobAndNoOthers) {
    repository.write("old.txt", "1\n");
    repository.write("gone.txt", "1\n");
    repository.commitAll();
    const Git::Snapshot start = snapshot();
    // One deletion is staged and the other exists only on disk; both have to reach the commit.
    repository.git({"rm", "-q", "old.txt"});
    repository.remove("gone.txt");
    // Git reads this name as a pattern for everything except x unless paths are taken literally.
    // The commit would then pick up mine.txt as well.
    repository.write(":(exclude)x", "a name that could mean all others\n");
    QStringList files;
    for (const FileChange &file : changes(start))
        files.append(file.path);
    ASSERT_EQ(files.size(), 3);
    repository.write("mine.txt", "not for this commit\n");

    EXPECT_EQ(runTask(Git::commit(files, repository.path(), "Vebo: tidy up")).status, 0);
    EXPECT_EQ(repository.git({"show", "--name-status", "--format=%s"}),
              "Vebo: tidy up\n\nA\t:(exclude)x\nD\tgone.txt\nD\told.txt");
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "?? mine.txt");

    EXPECT_EQ(runTask(Git::commitAll(repository.path(), "all")).status, 0);
    const auto nothing = runTask(Git::commitAll(repository.path(), "again"));
    // Git reports an empty commit on its standard output, so the reason is the first line from
    // there.
    EXPECT_NE(nothing.status, 0);
    EXPECT_EQ(Git::reason(nothing), "On branch main");
}

TEST(Git, TellsWhyACommandFailed) {
    // The fields are exit status, output and error text. Blank lines and hints are skipped, even
    // indented ones.
    EXPECT_EQ(Git::reason({1, "out", "hint: a\n\n  hint: b\nfatal: no\n"}), "fatal: no");
    // Nothing but hints in the error text, so the output is used.
    EXPECT_EQ(Git::reason({1, "out", "hint: a"}), "out");
    // The rejected line wins over the one before it, and its runs of spaces shrink to one.
    EXPECT_EQ(Git::reason({1, "", "To a.git\n ! [rejected]   main"}), "! [rejected] main");
    EXPECT_EQ(Git::reason({1, "", "hint: a"}), "git failed");
    UserPrograms::remove("gh");
    EXPECT_EQ(runTask(Git::pullRequest("/")).error, "gh not installed");
}
