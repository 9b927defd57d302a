/*
 * Checks which changes in a repository are put down to a job. noteStart records the state before
 * the job, noteOwn and noteOthers separate its work from what others do meanwhile, and sumUp
 * stores the result in the job. takeBack undoes the job's part of given files and returns what
 * putBack needs to restore it. The files are changed by hand here, in the order in which an agent
 * and a user would do it.
 */
#include "agents/jobs/job_changes.h"

#include "agents/tests/repository.h"
#include "base/text.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

std::shared_ptr<Job> jobIn(const QString &folder, AITarget agent = AITarget::claudeCode) {
    return std::make_shared<Job>(Job{{.agent = agent, .options = {.cwd = folder}}});
}

} // namespace

TEST(JobChanges, AreThoseSinceTheStart) {
    const Repository repository;
    repository.write("src/a.txt", "1\n");
    repository.commitAll();
    // The job works in a subfolder, yet changes in the whole repository count, with paths from its
    // root.
    const auto job = jobIn(repository.path() + "/src");
    runTask(JobChanges::noteStart(job, {}));
    EXPECT_EQ(job->gitRoot, repository.path());
    repository.write("b.txt", "2\n");
    EXPECT_TRUE(runTask(JobChanges::sumUp(job)));
    EXPECT_EQ(job->diff, (DiffStats{{{"b.txt", FileChange::Status::added, 1, 0}}}));
}

TEST(JobChanges, NobodyAsksGitAboutOtherJobs) {
    const QTemporaryDir outside;
    // One folder lies outside any repository, and the other job has a different kind of agent. In
    // both cases summing up succeeds and leaves the git fields unset.
    for (const auto &job : {jobIn(outside.path()), jobIn("/work", AITarget::chatgpt)}) {
        runTask(JobChanges::noteStart(job, {}));
        EXPECT_TRUE(runTask(JobChanges::sumUp(job)));
        EXPECT_FALSE(job->gitBase);
        EXPECT_FALSE(job->diff);
    }
}

TEST(JobChanges, AreTakenOutOfAFileThatOthersHaveChangedSince) {
    const Repository repository;
    repository.write("a.txt", "1\n2\n3\n4\n5\n");
    repository.commitAll();
    const auto job = jobIn(repository.path());
    runTask(JobChanges::noteStart(job, {}));
    repository.write("a.txt", "one\n2\n3\n4\n5\n");
    EXPECT_TRUE(runTask(JobChanges::sumUp(job)));
    repository.write("a.txt", "one\n2\n3\n4\nfive\n");
    const auto done = runTask(JobChanges::takeBack(job, {"a.txt"}));
    ASSERT_TRUE(done);
    EXPECT_EQ(repository.read("a.txt"), "1\n2\n3\n4\nfive\n");
    EXPECT_TRUE(runTask(JobChanges::putBack(job, *done)));
    EXPECT_EQ(repository.read("a.txt"), "one\n2\n3\n4\nfive\n");
}

TEST(JobChanges, AreNotWhatOthersDoWhileNoToolIsAtWork) {
    const Repository repository;
    repository.write("a.txt", "1\n2\n3\n4\n5\n");
    repository.commitAll();
    const auto job = jobIn(repository.path());
    runTask(JobChanges::noteStart(job, {}));
    repository.write("a.txt", "one\n2\n3\n4\n5\n");
    // Marks the end of the agent's work so far. The next two writes belong to somebody else.
    runTask(JobChanges::noteOwn(job));
    repository.write("a.txt", "one\n2\n3\n4\nfive\n");
    repository.write("notes.txt", "mine\n");
    const QDateTime nextTool = QDateTime::currentDateTime().addMSecs(50);
    // Writes b.txt until its change time is later than nextTool. It then counts as the agent's,
    // although noteOthers is called only afterwards, while the edits before it are too old.
    ASSERT_TRUE(waitUntil([&] { // the times of files lag behind the clock by some milliseconds
        repository.write("b.txt", "the agent's\n"); // before Vebo hears of the tool
        return QFileInfo(repository.path() + "/b.txt").metadataChangeTime() > nextTool;
    }));
    runTask(JobChanges::noteOthers(job, nextTool));
    EXPECT_TRUE(runTask(JobChanges::sumUp(job)));
    EXPECT_EQ(job->diff, (DiffStats{{{"a.txt", FileChange::Status::modified, 1, 1},
                                     {"b.txt", FileChange::Status::added, 1, 0}}}));
    EXPECT_TRUE(runTask(JobChanges::takeBack(job, {"a.txt", "b.txt"})));
    EXPECT_EQ(repository.read("a.txt"), "1\n2\n3\n4\nfive\n");
    EXPECT_EQ(repository.read("notes.txt"), "mine\n");
    // The job created this file, so taking it back removes it, and a missing file reads as empty.
    EXPECT_EQ(repository.read("b.txt"), "");
}

TEST(JobChanges, AreNotWhatWasThereBeforeAndIsCommittedMeanwhile) {
    const Repository repository;
    repository.write("a.txt", "1\n");
    repository.commitAll();
    repository.write("draft.txt", "mine\n");
    const auto job = jobIn(repository.path());
    runTask(JobChanges::noteStart(job, {}));
    repository.write("b.txt", "2\n");
    // Commits the old draft together with the job's file. The draft was there before the start, so
    // being committed now must not make it the job's.
    repository.commitAll();
    EXPECT_TRUE(runTask(JobChanges::sumUp(job)));
    EXPECT_EQ(job->diff, (DiffStats{{{"b.txt", FileChange::Status::added, 1, 0}}}));
    // The two recorded states have to agree with the summary, without the draft showing up between
    // them.
    EXPECT_EQ(repository.git({"diff", "--name-only", *job->gitBase, job->gitEnd}), "b.txt");
}

TEST(JobChanges, OfAToolThatNamesItsFilesAreInThoseAlone) {
    const Repository repository;
    repository.write("src/a.txt", "1\n");
    repository.commitAll();
    const QTemporaryDir links;
    // The job reaches the project through a link, so its paths don't begin with the repository's
    // real path.
    const QString link = links.filePath("project");
    QFile::link(repository.path(), link);
    const auto job = jobIn(link + "/src");
    runTask(JobChanges::noteStart(job, {}));
    // These two are as recent as the agent's files, so time alone can't tell them apart. own.txt
    // is even committed, and must be left out all the same.
    repository.write("mine.txt", "just before\n");
    repository.write("own.txt", "just before\n");
    repository.git({"add", "own.txt"});
    repository.git({"commit", "-qm", "By hand"});
    repository.write("src/a.txt", "2\n");
    repository.write("src/new/b.txt", "2\n");
    // The first path goes through the link, the second is relative to the job's folder and becomes
    // src/new/b.txt, and the third lies outside the project.
    const QStringList edited =
        JobChanges::pathsOf(*job, {link + "/src/a.txt", "new/b.txt", "/etc/hosts"});
    // Three seconds back takes in all the writes above, so the list of edited files has to decide.
    runTask(JobChanges::noteOthers(job, QDateTime::currentDateTime().addSecs(-3), edited));
    EXPECT_TRUE(runTask(JobChanges::sumUp(job)));
    EXPECT_EQ(textsOf(job->diff->files, &FileChange::path),
              QStringList({"src/a.txt", "src/new/b.txt"}));
}
