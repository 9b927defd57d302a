/*
 * Has agents change real repositories and checks what GitSkill says and does about that work:
 * commit, push, merge, undo, and tell of it. Jobs are submitted through JobWorktrees, so one at
 * work in the project's folder sends the next into a worktree of its own. beginWork() and
 * endWork() record the state around a job, from which its own changes are told apart from the
 * user's. said() gives a command and returns the sentences, confirm() runs what the last question
 * offered, and Restarted builds a second set of objects on the same records.
 */
#include "agents/jobs/git_skill.h"

#include "agents/jobs/job_changes.h"
#include "agents/jobs/job_worktrees.h"
#include "agents/projects/git_worktrees.h"
#include "agents/providers/coding_agent.h"
#include "agents/tests/folder_trust.h"
#include "agents/tests/repository.h"
#include "base/purpose.h"
#include "model/state/jobs_state.h"
#include "model/tests/fake_skill_io.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"
#include "testing/user_programs.h"

using namespace vebo;
using enum GitCommand;

namespace {

/// Jobs of the stand-in in a real repository.
struct GitSkillTest : testing::Test {
    GitSkillTest() {
        UserPrograms::installAgent("codex");
        repository.write("a.txt", "1\n");
        repository.write("mine.txt", "1\n");
        repository.commitAll();
        // The origin has a checked-out branch, and git refuses pushes to such a branch by default.
        origin.git({"config", "receive.denyCurrentBranch", "ignore"});
        repository.git({"remote", "add", "origin", origin.path()});
        jobs.onStart = [this](const JobPointer &job) { return beginWork(job); };
        jobs.onEnd = [this](const JobPointer &job) { return endWork(job); };
        jobs.onChange = [this] { board.update(); };
    }

    JobRequest request(const QString &script, const std::optional<QString> &session = {}) const {
        return {.agent = AITarget::codex,
                .project = project,
                .prompt = "fix {" + script + '}',
                .options = {.resumeID = session}};
    }
    /// A job that has done these steps and works on.
    JobPointer running(const QString &script, const std::optional<QString> &session = {}) {
        // The text comes after the given steps, so once it is in the transcript they are done. The
        // wait then keeps the job at work and its folder occupied.
        const JobPointer job =
            runTask(worktrees.submit(request(script + "; text Busy; wait 60", session)));
        EXPECT_TRUE(waitUntil([&] { return job->run->transcript().hasText(); }));
        return job;
    }
    JobPointer ended(const QString &script, const std::optional<QString> &session = {}) {
        const JobPointer job = runTask(worktrees.submit(request(script, session)));
        EXPECT_TRUE(waitUntil([&] { return !isActive(job->state); }));
        // A job is no longer active before endWork() is through; its diff and its worktree are
        // settled only after this.
        runTask(jobs.woundUp(job));
        return job;
    }
    Task<Result<>> beginWork(JobPointer job) {
        CO_TRY(co_await JobChanges::mayBegin(job));
        co_await records.begin(job);
        co_return Result<>();
    }
    Task<> endWork(JobPointer job) {
        // The changes are recorded first, while the worktree is sure to be there: the next step
        // removes it if the job has left nothing in it.
        co_await records.end(job);
        co_await worktrees.leaveUntouched(job);
    }
    /// Before Vebo's start
    void workedOnLast() {
        // Gives the skill a project to act on without any job having been started since.
        io.model().jobs().setProjects({project});
        io.model().jobs().setFocusProject("orto");
    }
    /// What Vebo says to it.
    QString said(GitCommand command, const std::optional<QString> &named = {},
                 const QString &agent = {}) {
        // Emptied first, so the result is all that this one command has said, questions included.
        io.spoken.clear();
        runTask(git.handle({command, named, agent}, Announce::yes));
        return io.spoken.join(' ');
    }
    QString confirm() {
        io.spoken.clear();
        // Taken out before it runs, because the confirmed task may ask again and store a new
        // action, which must not be overwritten.
        const auto confirmed = std::exchange(action, {});
        runTask(confirmed());
        return io.spoken.join(' ');
    }

    const QString stillAtWork = " Still at work: Codex.";
    const Repository repository, origin;
    const QString others = " There are other changes, which no agent that I started has made.";
    // Not constant: a test assigns another project to send its next jobs there.
    Project project{"orto", repository.path()};
    const QTemporaryDir data;
    ManualClock clock;
    FakeSkillIO io{clock};
    PetSignals pet;
    // The members below are built from one another, so their order matters: jobs before board and
    // records, and these before worktrees and git.
    JobManager jobs{{{AITarget::codex, makeProvider<AITarget::codex>(clock)}}, pet};
    JobBoard board{io.model(), jobs};
    JobRecords records{jobs, data.filePath("jobs.json")};
    JobWorktrees worktrees{jobs, records};
    std::function<Task<>()> action;
    QUrl opened;
    struct : Brain {
        // Answers any question with "Fix", which is why that word is the message of the commits
        // below.
        Task<Result<BrainAnswer>> ask(BrainQuestion) override { co_return BrainAnswer{"Fix"}; }
    } brain;
    GitSkill git{io,
                 jobs,
                 board,
                 worktrees,
                 records,
                 brain,
                 {.confirm =
                      [this](const QString &question, std::function<Task<>()> confirmed) {
                          io.spoken.append(question);
                          // Nothing is done yet; the action waits for confirm(), and a test can
                          // change the repository in between.
                          action = std::move(confirmed);
                      },
                  .open =
                      [this](const QUrl &page) {
                          opened = page;
                          return ready(Result<>());
                      },
                  .confirmWithYes =
                      [this](const QString &question, std::function<Task<>()> confirmed) {
                          io.spoken.append(question);
                          action = std::move(confirmed);
                      }}};
};

/// Vebo after a restart
struct Restarted {
    // Has the records of the first set read and restored before any command is given. Its
    // JobManager has no agents, so it knows jobs but can't start one.
    explicit Restarted(GitSkillTest &test)
        : before(test) {
        records.load();
        runTask(records.restore());
    }
    QString said(GitCommand command, const QString &agent = {}) {
        runTask(git.handle({command, {}, agent}, Announce::yes));
        // The last sentence alone, since the spoken list of the test isn't emptied here.
        return before.io.spoken.last();
    }

    // Declared first, because the members after it are initialised from it.
    GitSkillTest &before;
    // A new manager without providers; the jobs come from the file that the test's own records
    // have written.
    JobManager jobs{{}, before.pet};
    JobRecords records{jobs, before.data.filePath("jobs.json")};
    JobWorktrees worktrees{jobs, records};
    JobBoard board{before.io.model(), jobs};
    GitSkill git{before.io, jobs, board, worktrees, records, before.brain, {}};
};

} // namespace

TEST_F(GitSkillTest, CommitsTheJobsFilesAlone) {
    // No job has run and no project is in focus, so there is nothing the command could mean.
    EXPECT_EQ(said(commit), "I can't find a job on a git project.");
    repository.write("mine.txt", "mine\n");
    repository.write("draft.txt", "mine\n");
    ended("write b.txt x; delete a.txt");
    // The agent has deleted the file, and the user stages that deletion. It must still count as
    // the agent's and get into the commit.
    repository.git({"rm", "-q", "a.txt"});

    // One line came with b.txt and one went with a.txt. The user's mine.txt and draft.txt are
    // mentioned but not counted.
    EXPECT_EQ(said(summary), "1 new file and 1 deleted: a.txt, b.txt; +1 −1." + others);
    EXPECT_EQ(said(show), "");
    EXPECT_EQ(io.model().jobs().diffTitle(), "Changes · orto");
    EXPECT_TRUE(std::ranges::count(io.model().jobs().diffLines(), "-1", &DiffLine::text));
    EXPECT_EQ(said(commit), "Committed in orto: Fix." + others);
    // Both files of the user are as uncommitted as before.
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "M mine.txt\n?? draft.txt");
    EXPECT_EQ(said(summary), "Committed already: 1 new file and 1 deleted: "
                             "a.txt, b.txt; +1 −1." +
                                 others);
    EXPECT_EQ(said(commit), "There's nothing to commit in orto." + others);
    // The job worked in the project's folder, so its commit is on the project's branch already.
    EXPECT_EQ(said(merge),
              "There's nothing to merge in orto: the changes are already in the project.");

    io.model().jobs().setProjects({{"orto", repository.path()}, {"shop", "/shop"}});
    EXPECT_EQ(said(summary, "shop"), "shop doesn't use git.");
}

TEST_F(GitSkillTest, AnEmptyDiffSaysSo) {
    ended("");
    said(show);
    // The view gets a sentence as its one line instead of staying blank.
    EXPECT_EQ(io.model().jobs().diffLines().value(0).text, "No files changed.");
}

TEST_F(GitSkillTest, CommitsOnlyWhatTheAgentHasLeft) {
    ended("write b.txt x; delete a.txt");
    // The agent's files are committed by hand here, which leaves nothing of its work open. The
    // user's c.txt must not be taken in its place.
    repository.commitAll();
    repository.write("c.txt", "the user's own\n");
    EXPECT_EQ(said(commit), "There's nothing to commit in orto." + others);
    EXPECT_EQ(said(summary), "Committed already: 1 new file and 1 deleted: "
                             "a.txt, b.txt; +1 −1." +
                                 others)
        << "whoever has committed it";
    EXPECT_EQ(said(undo), "Codex has nothing to undo in orto that isn't committed.");
}

TEST_F(GitSkillTest, TellsOfTheUsersChangesInACommittedFile) {
    const QString mine = "Committed in orto: Fix. Those files held other changes, too: they are in "
                         "the same commit.";
    ended("write b.txt x");
    // The user adds a line to the agent's file. Whole files are committed, so that line goes along
    // and has to be told.
    repository.write("b.txt", "x\nmine\n");
    EXPECT_EQ(said(commit), mine);
    // Now the user's lines are there before the next job appends its own to the same file; the
    // answer has to be the same.
    repository.write("b.txt", "x\nmine, too\n3\n4\n5\n");
    ended("write b.txt 6");
    EXPECT_EQ(said(commit), mine);
}

TEST_F(GitSkillTest, WhatGitCannotTellIsAFailure) {
    // Occupies the project's folder, which makes the next job work in a worktree. Many tests below
    // start this way.
    running("");
    const JobPointer job = ended("write b.txt x");
    // The last part of the path is also the name under which git keeps the worktree's index in
    // .git/worktrees.
    const QString name = job->worktree->path.section('/', -1);
    repository.write(".git/worktrees/" + name + "/index", "broken");
    // A damaged index must not be mistaken for "no changes", or the merge might remove a worktree
    // that still holds work.
    for (const GitCommand command : {summary, show, commit, merge})
        EXPECT_TRUE(said(command).startsWith("Git failed: ")) << qPrintable(io.spoken.join(' '));
    EXPECT_TRUE(QFile::exists(job->worktree->path + "/b.txt"));
}

TEST_F(GitSkillTest, PushesOnlyTheBranchThatWasConfirmed) {
    ended("");
    EXPECT_EQ(said(push), "Push main of orto to origin? Say “confirm”.");
    // The branch changes between question and consent. The consent was for main, so the first
    // confirm() asks anew and nothing has reached the origin.
    repository.git({"checkout", "-qb", "other"});
    EXPECT_EQ(confirm(), "Push other of orto to origin? Say “confirm”.");
    EXPECT_EQ(origin.git({"branch"}), "");
    // With Announce::no the answer is returned as text and not spoken; it also tells how the
    // branch stands to the server.
    const auto toldToBrain = [this] { return runTask(git.handle({summary}, Announce::no)).text; };
    EXPECT_TRUE(toldToBrain().contains("\nCommitted, but not on its branch of the server: "));
    EXPECT_EQ(confirm(), "Pushed.");
    EXPECT_EQ(origin.git({"branch"}), "other");
    EXPECT_TRUE(toldToBrain().endsWith("\nWhat is committed is on the server."));

    EXPECT_EQ(said(pr), "Git failed: gh not installed") << "before anything is pushed";
    UserPrograms::install("gh", "echo Creating; echo https://example.org/pull/1");
    EXPECT_EQ(said(pr), "Push other of orto and open a pull request? Say “confirm”.");
    EXPECT_EQ(confirm(), "Pull request opened.");
    EXPECT_EQ(opened, QUrl("https://example.org/pull/1"));
    // This work comes after the last commit, so it isn't in the pull request, and the answer says
    // so.
    ended("write late.txt x");
    said(pr);
    EXPECT_EQ(confirm(), "Pull request opened. The work of Codex isn't committed yet.");

    // Replaces a commit that was pushed already. The push must fail then, as overwriting the
    // branch on the server was not agreed to.
    repository.git({"commit", "-q", "--amend", "-m", "b"});
    said(pr);
    EXPECT_EQ(confirm(), "Git failed: ! [rejected] HEAD -> other (non-fast-forward)");
}

TEST_F(GitSkillTest, MergesTheJobThatHasEnded) {
    // The first job works in the project's folder, the other two in worktrees. Of these, only the
    // second has ended and can be merged.
    const JobPointer first = running("write first.txt x");
    const WorktreeInfo second = ended("write second.txt x")->worktree.value();
    const JobPointer third = running("write third.txt x");
    EXPECT_FALSE(first->worktree);
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "?? first.txt");

    // The uncommitted first.txt doesn't hinder the merge, since no file of the second job is the
    // same. Its worktree is gone afterwards.
    EXPECT_EQ(said(merge), "Done: merged " + second.branch + " into main of orto." + stillAtWork);
    EXPECT_EQ(repository.read("second.txt"), "x\n");
    EXPECT_FALSE(QFile::exists(second.path));
    // The newest work comes first, and what was merged has moved to the committed part.
    EXPECT_EQ(said(summary), "2 new files: third.txt, first.txt; +2 −0. Committed already: 1 "
                             "new file: second.txt; +1 −0.");
    EXPECT_EQ(said(push), "Push main of orto to origin? Say “confirm”.");

    // What remains is the third job's worktree, and that job is still at work.
    EXPECT_EQ(said(merge), "Codex is still working in orto: say “merge” when it's done.");
    EXPECT_TRUE(QFile::exists(third->worktree->path + "/third.txt"));
}

TEST_F(GitSkillTest, ConflictsStayInTheWorktree) {
    running("write a.txt first");
    const WorktreeInfo worktree = ended("write a.txt second")->worktree.value();
    // The first job's change to a.txt isn't committed, and the merge would overwrite it.
    EXPECT_TRUE(said(merge).endsWith(": a.txt")) << "the file that is in the way";
    // With that change committed, the merge can be tried, and both sides have added a different
    // line at the same place.
    repository.commitAll();
    EXPECT_EQ(said(merge),
              "There are conflicts with main of orto: I aborted the merge, the changes stay in " +
                  worktree.branch + '.');
    // The undo finds the agent's change in the worktree as it was, so the aborted merge has left
    // nothing behind there.
    EXPECT_EQ(said(undo), "Undone in orto: a.txt.") << "it is as it was before the merge";
}

TEST_F(GitSkillTest, MergesWhatIsFromBeforeARestart) {
    running("");
    const WorktreeInfo worktree = ended("write b.txt x")->worktree.value();
    // The agent has committed its work itself, so the worktree has no open changes. That there is
    // something to merge shows only in its branch.
    runTask(Git::commitAll(worktree.path, "The agent's own"));
    JobManager later{{}, pet};
    JobRecords kept{later, data.filePath("jobs.json")};
    JobWorktrees places{later, kept};
    JobBoard shown{io.model(), later};
    GitSkill skill{io, later, shown, places, kept, brain, {}};
    // load() gives back the job that was interrupted; the one that had ended isn't among them.
    EXPECT_EQ(kept.load().size(), 1) << "one was at work";
    runTask(kept.restore());
    workedOnLast();
    runTask(skill.handle({merge}, Announce::yes));
    EXPECT_EQ(io.spoken.last(), "Done: merged " + worktree.branch + " into main of orto.");
    EXPECT_EQ(repository.read("b.txt"), "x\n");
    EXPECT_FALSE(QFile::exists(worktree.path));
}

TEST_F(GitSkillTest, ActsOnTheProjectThatIsTalkedAbout) {
    const JobPointer inOrto = ended("write old.txt x");
    const Repository fresh, shop;
    shop.git({"remote", "add", "origin", origin.path()});
    shop.write("a.txt", "1\n");
    shop.commitAll();
    // Jobs submitted from here on go to the new repository, which has no commit to compare with.
    project = {"fresh", fresh.path()};
    board.focus(ended("write new.txt x")->id);
    for (const GitCommand command : {commit, push, merge, summary})
        EXPECT_EQ(said(command), "fresh has no commit yet.");

    // A terminal counts as something to talk about, too. It has no job and is known by its id and
    // its folder.
    board.setTerminals({{.id = -1,
                         .run = std::make_shared<RunViewModel>(AITarget::claudeCode, "", "shop"),
                         .folder = shop.path()}});
    board.mention(-1);
    // The terminal's project is meant now, so orto's old.txt stays uncommitted.
    EXPECT_EQ(said(commit), "In shop everything is committed.");
    EXPECT_EQ(said(push), "Push main of shop to origin? Say “confirm”.");
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "?? old.txt");

    board.mention(inOrto->id);
    EXPECT_EQ(said(commit), "Committed in orto: Fix");
    io.model().jobs().setProjects({{"orto", repository.path()}, {"shop", shop.path()}});
    // Naming a project also makes it the one that the next command means.
    said(commit, "shop");
    EXPECT_EQ(said(push), "Push main of shop to origin? Say “confirm”.") << "named just before";
}

TEST_F(GitSkillTest, CommitsWhatEarlierJobsHaveLeft) {
    ended("write b.txt x");
    // Written between the two jobs: the second one finds it changed at its start, so it isn't the
    // agent's.
    repository.write("mine.txt", "mine\n");
    ended("write c.txt x");
    EXPECT_EQ(said(commit), "Committed in orto: Fix." + others);
    // The commit holds the files of both jobs and leaves out the user's.
    EXPECT_EQ(repository.git({"show", "--format=", "--name-only"}), "b.txt\nc.txt");
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "M mine.txt");
}

TEST_F(GitSkillTest, KnowsAfterARestartWhatAJobHasChangedBefore) {
    repository.write("draft.txt", "mine\n");
    // Still at work, so its end isn't recorded; what it has changed must be worked out from its
    // beginning.
    running("write b.txt x");
    // Each call restores the records with a new manager, as a further start of Vebo would.
    const auto changedBefore = [this] {
        JobManager later{{}, pet};
        JobRecords kept{later, data.filePath("jobs.json")};
        kept.load();
        runTask(kept.restore());
        QStringList files;
        for (const JobPointer &job : kept.jobs())
            for (const FileChange &file : job->diff->files)
                files.append(file.path);
        return files;
    };
    EXPECT_EQ(changedBefore(), QStringList{"b.txt"});
    // Appears after the first restore, when the interrupted job can no longer have made it.
    repository.write("later.txt", "mine\n");
    EXPECT_EQ(changedBefore(), QStringList{"b.txt"});
    // Removes the untracked files, b.txt among them. A change that no longer exists isn't
    // reported.
    repository.git({"clean", "-fq"});
    EXPECT_EQ(changedBefore(), QStringList());
}

TEST_F(GitSkillTest, WhatOthersAddToAFileAfterVebosEndIsNotTheAgents) {
    const JobPointer job = running("");
    // The start of a tool that edits clears gitSince, its end fills it again. Both happen some
    // time after the call, hence the waits.
    records.noteTools(job, ai::Tool{.name = "Edit"});
    ASSERT_TRUE(waitUntil([&] { return job->gitSince.isEmpty(); }));
    repository.write("b.txt", "1\n");
    records.noteTools(job, ai::ToolEnd());
    ASSERT_TRUE(waitUntil([&] { return !job->gitSince.isEmpty(); }));
    records.update();
    // Comes after the last recorded state and after the last tool has ended.
    repository.write("b.txt", "1\nmine\n");
    Restarted later(*this);
    const DiffStats changes = later.records.jobs().first()->diff.value();
    // One added line and not two: the user's "mine" isn't put down to the agent.
    EXPECT_EQ(changes, (DiffStats{{{"b.txt", FileChange::Status::added, 1, 0}}}));
}

TEST_F(GitSkillTest, WhatIsMergedMeanwhileIsNoChangeOfTheJob) {
    repository.git({"checkout", "-qb", "other"});
    repository.write("other.txt", "1\n");
    repository.commitAll();
    repository.git({"checkout", "-q", "main"});
    running("write b.txt x");
    // Brings in other.txt by a commit while the job is at work. Comparing with the commit at its
    // beginning alone would count that file, too.
    repository.git({"merge", "-q", "other"});
    EXPECT_EQ(said(summary), "1 new file: b.txt; +1 −0.");
}

TEST_F(GitSkillTest, UndoesWhatTheAgentHasLeft) {
    repository.write("mine.txt", "mine\n");
    // mine.txt already holds the user's uncommitted line when the agent appends to it.
    ended("write b.txt x; delete a.txt; write mine.txt theirs");
    repository.write("later.txt", "mine\n");
    EXPECT_EQ(said(undo), "Undone in orto: a.txt, b.txt, mine.txt.");
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "M mine.txt\n?? later.txt");
    // The undo goes back to what the job has found, not to the last commit, which would lose the
    // user's line.
    EXPECT_EQ(repository.read("mine.txt"), "mine\n");
    EXPECT_EQ(said(undo), "Codex has nothing to undo in orto that isn't committed.");
}

TEST_F(GitSkillTest, WhatHasChangedIsWhatIsOpenWhoeverHasEndedLast) {
    // The later job has changed nothing, but it doesn't hide the open work of the earlier one.
    ended("write b.txt x");
    ended(""); // b.txt was there, and no part of the project yet, when it began
    EXPECT_EQ(said(summary), "1 new file: b.txt; +1 −0.");
}

TEST_F(GitSkillTest, UndoesTheWorkOfWhomeverIsNamed) {
    ended("write b.txt x; write c.txt x");
    const JobPointer other = ended("write b.txt y");
    other->agent = AITarget::claudeCode;
    // b.txt has the lines "x" and "y" and c.txt has one, which makes +3.
    EXPECT_EQ(said(summary), "2 new files: b.txt, c.txt; +3 −0.") << "both aren't committed";
    EXPECT_EQ(said(undo, {}, "gemini"), "In orto I know of no changes by Gemini.");
    // The later "y" was appended right after the "x" that would have to go, so neither can be told
    // apart by place. Nothing is changed in this case.
    EXPECT_EQ(said(undo, {}, "codex"),
              "I can't separate the work of Codex: b.txt has changed again at the same place.");
    // The newest change to the file can be taken back; with it gone, the earlier work can be
    // undone as well.
    EXPECT_EQ(said(undo, {}, "claudeCode"), "Undone in orto: b.txt.");
    EXPECT_EQ(repository.read("b.txt"), "x\n");
    EXPECT_EQ(said(undo), "Undone in orto: b.txt, c.txt.");
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "");
}

TEST_F(GitSkillTest, UndoesAllThatAConversationHasDone) {
    ended("write a.txt 2");
    const JobPointer first = ended("write b.txt x");
    // Continues the session of the job before it, so the two count as one piece of work. The job
    // that wrote a.txt was another conversation, and its change is named but kept.
    ended("write c.txt x", first->run->sessionID());
    EXPECT_EQ(said(undo, {}, "codex"), "Undone in orto: c.txt, b.txt. Earlier work stays: a.txt.");
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "M a.txt");
}

TEST_F(GitSkillTest, AsksBeforeItUndoesWhatOthersMayHaveChanged) {
    const JobPointer job = ended("write b.txt x; write made.txt x");
    // As if no tool of the agent had reported this file: the change is there, but who made it is
    // uncertain.
    job->edited.remove("made.txt"); // by a command, or by the user meanwhile
    // These two calls put the job into the history, from which the next step tries to take it
    // back.
    git.noteOrder(job);
    git.noteWork(job);
    // The history can't ask a question in between, so it refuses instead of undoing half of the
    // work.
    const auto undone = runTask(
        io.history().takeBack(io.history().last(History::Kind::job), History::Extent::request));
    EXPECT_EQ(undone.error().message, "I can undo only a part of it: say “undo what Codex did”.");
    // The certain part is undone at once; the doubtful file waits for a yes.
    EXPECT_EQ(said(undo), "Undone in orto: b.txt. I can't tell whether Codex has changed made.txt. "
                          "Undo it anyway? Say “confirm”.");
    EXPECT_EQ(repository.read("made.txt"), "x\n");
    EXPECT_EQ(confirm(), "Undone in orto: made.txt.");
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "");
}

TEST_F(GitSkillTest, UndoesTheLatestThatIsUncommittedAndTellsWhatStays) {
    // Three pieces of work: one wholly open, one half committed and one committed entirely.
    ended("write old.txt x");
    ended("write b.txt x; write c.txt x");
    repository.git({"add", "b.txt"});
    repository.git({"commit", "-qm", "By hand"});
    ended("write d.txt x");
    repository.git({"add", "d.txt"});
    repository.git({"commit", "-qm", "By hand"});
    // The newest job has nothing open, so the undo goes back to the second one and takes its
    // c.txt. The next undo then reaches the first.
    EXPECT_EQ(said(undo, {}, "codex"),
              "Undone in orto: c.txt. What is committed stays: d.txt, b.txt. Earlier work stays: "
              "old.txt.");
    // The history names what was really undone, without the files that stayed.
    EXPECT_TRUE(io.history().newest({History::Kind::deed})->about.endsWith(": c.txt"));
    EXPECT_EQ(said(undo, {}, "codex"),
              "Undone in orto: old.txt. What is committed stays: d.txt, b.txt.");
}

TEST_F(GitSkillTest, MergesOnlyWhereTheNamedAgentIsSpokenOf) {
    const JobPointer old = ended("write b.txt x");
    const Repository shop;
    shop.write("a.txt", "1\n");
    shop.commitAll();
    io.model().jobs().setProjects({project, {"shop", shop.path()}});
    project = {"shop", shop.path()};
    // Sends the next job into a worktree of shop, where something then waits to be merged.
    running("");
    ASSERT_TRUE(ended("write c.txt x")->worktree);
    board.mention(old->id);
    // orto is spoken of and has nothing to merge. The work in shop is offered by name but isn't
    // merged unasked.
    EXPECT_EQ(said(merge, {}, "codex"),
              "There's nothing to merge in orto: the changes are already in the project. For the "
              "other work say “merge shop”.");
}

TEST_F(GitSkillTest, PushesAlsoWhatTheAgentHasCommittedOrWhatWasBeforeVebosStart) {
    // There has been no job yet; the project in focus is enough for a push.
    workedOnLast();
    const QString question = "Push main of orto to origin? Say “confirm”.";
    EXPECT_EQ(said(push), question);
    ended("write b.txt x");
    repository.commitAll();
    // With the agent's work committed already, the first half of the order has nothing to do, and
    // the question about the push follows all the same.
    EXPECT_EQ(said(commitAndPush), question);
    EXPECT_EQ(said(commit), "There's nothing to commit in orto.");
}

TEST_F(GitSkillTest, TellsWhereNoBranchIsCheckedOut) {
    ended("write b.txt x");
    // Now a commit belongs to no branch. It is made nevertheless, but the user has to know, and a
    // push is not even offered.
    repository.git({"checkout", "-q", "--detach"});
    EXPECT_EQ(said(commitAndPush),
              "Committed in orto: Fix. No branch is checked out there, so none "
              "holds this commit yet. orto isn't on any branch: a push needs "
              "one.");
    EXPECT_FALSE(action);
}

TEST_F(GitSkillTest, StopEndsACommitThatAHookHoldsUp) {
    ended("write b.txt x");
    // The hook leaves a file as a sign that it runs, and then holds up the commit far longer than
    // the test waits.
    repository.hook("pre-commit", "touch " + data.filePath("checking").toUtf8() + "; sleep 60");
    TaskGroup tasks;
    tasks.start(git.handle({commitAndPush}, Announce::yes));
    ASSERT_TRUE(waitUntil([&] { return QFile::exists(data.filePath("checking")); }));
    // stop() returns false until the delay has been told, so a "stop" meant for something else
    // doesn't end the commit.
    EXPECT_FALSE(git.stop()) << "the user doesn't know of it yet";
    // After three seconds of the test's clock the user is told of it, and stop() takes effect.
    clock.advance(3s);
    EXPECT_EQ(said(summary), "1 new file: b.txt; +1 −0.");
    EXPECT_TRUE(git.stop());
    // That stop() returns false again shows that the commit has wound up.
    EXPECT_TRUE(waitUntil([&] { return !io.spoken.isEmpty() && !git.stop(); }));
    EXPECT_EQ(io.spoken.last(), "Stopped: there's no new commit in orto.");
    // The file is untracked as before; the stopped commit has left nothing staged.
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "?? b.txt");
}

TEST_F(GitSkillTest, StopEndsAMergeThatAHookHoldsUpAndTellsWhetherItWasMade) {
    const QString checking = data.filePath("checking");
    running("");
    const WorktreeInfo worktree = ended("write b.txt x")->worktree.value();
    // The first three run before the merge commit exists, so stopping there means no merge.
    // post-merge runs after it and has to come last, because its round does merge and the worktree
    // is used up.
    for (const char *hook : {"pre-commit", "pre-merge-commit", "commit-msg", "post-merge"}) {
        SCOPED_TRACE(hook);
        repository.hook(hook, "touch " + checking.toUtf8() + "; sleep 60");
        TaskGroup tasks;
        tasks.start(git.handle({merge}, Announce::yes));
        ASSERT_TRUE(waitUntil([&] { return QFile::exists(checking); }));
        clock.advance(3s);
        EXPECT_EQ(io.spoken.last(), "In orto a hook is still checking the merge: say “stop” to end "
                                    "it.");
        EXPECT_TRUE(git.stop());
        const bool isMade = QString(hook) == "post-merge";
        // For the last hook, "stopped" would be wrong: the merge was made, and only the hook was
        // ended.
        const QString told = isMade ? "Done: merged " + worktree.branch + " into main of orto."
                                    : "Stopped: nothing was merged into main of orto.";
        EXPECT_TRUE(waitUntil([&] { return io.spoken.last().startsWith(told); }))
            << qPrintable(io.spoken.last());
        EXPECT_EQ(repository.git({"status", "--porcelain"}), "");
        EXPECT_EQ(repository.read("b.txt"), isMade ? "x\n" : "");
        EXPECT_TRUE(isMade || QFile::exists(worktree.path + "/b.txt"));
        // Both are removed so that the next round waits for its own hook and isn't misled by the
        // sign of this one.
        repository.remove(QString(".git/hooks/") + hook);
        QFile::remove(checking);
    }
}

TEST_F(GitSkillTest, AsksBeforeItMergesIntoAnotherBranchThanWhereTheWorkBegan) {
    repository.git({"checkout", "-qb", "topic"});
    repository.write("half.txt", "unfinished\n");
    repository.commitAll();
    // The work begins while topic is checked out, so the worktree's branch contains half.txt as
    // well.
    running("");
    const WorktreeInfo worktree = ended("write b.txt x")->worktree.value();
    const auto asked = [](const QString &branch) {
        return QString("The work of Codex in orto began on topic, but you're on %1 now. Merge it "
                       "into %1?")
            .arg(branch);
    };
    repository.git({"checkout", "-q", "main"});
    // A merge into main would bring the unfinished commit of topic along, hence the question.
    EXPECT_EQ(said(merge), asked("main"));
    repository.git({"checkout", "-qb", "third"});
    // The consent was for main. On yet another branch it doesn't count, and the question comes
    // again with the new name.
    EXPECT_EQ(confirm(), asked("third")) << "the user has agreed to another one";
    // Nothing has been merged by then.
    EXPECT_FALSE(QFile::exists(repository.path() + "/half.txt"));
    EXPECT_EQ(confirm(), "Done: merged " + worktree.branch + " into third of orto." + stillAtWork);
    EXPECT_EQ(repository.read("b.txt"), "x\n");
}

TEST_F(GitSkillTest, AHookThatRefusesACommitHoldsUpNoMerge) {
    const JobPointer first = running("write a.txt first; write new.txt x");
    const WorktreeInfo worktree = ended("write b.txt x")->worktree.value();
    jobs.cancel(first);
    runTask(jobs.woundUp(first));
    // The exclamation mark turns the result of grep round: the hook fails when new.txt is among
    // the staged files and passes otherwise.
    repository.hook("pre-commit", "! git diff --cached --name-only | grep new.txt");
    // Makes the commit mean the first job, whose new.txt the hook refuses.
    board.mention(first->id);
    EXPECT_TRUE(said(commit).startsWith("Git failed: "));
    // After the refusal new.txt is untracked again. Were it still staged, the hook would also see
    // it during the merge and refuse that.
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "M a.txt\n?? new.txt");
    EXPECT_TRUE(said(merge).startsWith("Done: merged " + worktree.branch));
}

TEST_F(GitSkillTest, WhoResolvesTheConflictsOfAMergeHasDoneThat) {
    repository.git({"checkout", "-qb", "other"});
    repository.write("a.txt", "other\n");
    repository.write("more.txt", "other\n");
    repository.commitAll();
    repository.git({"checkout", "-q", "main"});
    repository.write("a.txt", "main\n");
    repository.commitAll();
    // Stops with a conflict in a.txt, while more.txt is already staged as part of the merge.
    repository.git({"merge", "other"});

    ended("write mine.txt 2");
    // The job has changed only mine.txt; a commit now would need an answer to a conflict that it
    // hasn't touched.
    EXPECT_TRUE(said(commit).startsWith("Git failed: ")) << "the conflict isn't its work";
    // Deleting first gets rid of the conflict markers, as "write" would only append to them.
    ended("delete a.txt; write a.txt both");
    // mine.txt has one line more, and in a.txt "main" became "both": +2 −1. more.txt isn't
    // mentioned, since it came with the merge.
    EXPECT_EQ(said(summary), "2 files changed: a.txt, mine.txt; +2 −1.");
    // Now it differs from what the merge has brought, which makes it a change by somebody else.
    repository.write("more.txt", "the user's own\n");
    EXPECT_EQ(said(summary), "2 files changed: a.txt, mine.txt; +2 −1." + others);
    repository.write("more.txt", "other\n");
    EXPECT_EQ(said(undo), "Undone in orto: a.txt. Earlier work stays: mine.txt.");
    // Undoing the resolution brings the conflict back, not one side of it.
    EXPECT_TRUE(repository.git({"status", "--porcelain"}).contains("UU a.txt"));
    ended("delete a.txt; write a.txt both");
    EXPECT_EQ(said(commit), "Committed in orto: Fix");
    EXPECT_EQ(repository.git({"show", "HEAD:a.txt"}), "both");
    // The second parent is the merged branch, so the commit has concluded the merge and isn't an
    // ordinary one.
    EXPECT_EQ(repository.git({"rev-parse", "HEAD^2"}), repository.git({"rev-parse", "other"}));
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "");
}

TEST_F(GitSkillTest, SaysNotOfATerminalsChangesThatNobodyMadeThem) {
    ended("write b.txt x");
    repository.write("mine.txt", "perhaps the terminal's\n");
    // A terminal with another agent is open in the same folder. Whether it has made the other
    // change isn't known, so the sentence says "perhaps".
    board.setTerminals({{.id = -1,
                         .run = std::make_shared<RunViewModel>(AITarget::claudeCode, "", "orto"),
                         .folder = repository.path()}});
    EXPECT_EQ(said(commit), "Committed in orto: Fix. There are other changes, perhaps by Claude "
                            "Code in the terminal.");
}

TEST_F(GitSkillTest, CommitsOnceTheAgentIsDone) {
    // Replaces the fixture's handler to tell the skill of the end, after endWork() has recorded
    // what there is to commit.
    jobs.onEnd = [this](const JobPointer &job) -> Task<> {
        co_await endWork(job);
        git.noteWork(job);
    };
    const QString go = data.filePath("go");
    // "until" holds the job at its last step until the file exists, so the order to commit surely
    // comes while it is at work.
    runTask(worktrees.submit(request("write b.txt 1; until " + go)));
    EXPECT_TRUE(git.commitWhenDone({}));
    EXPECT_EQ(io.spoken.last(), "Okay: when Codex is done I'll commit in orto.");
    // Lets the job end, upon which the commit follows by itself.
    ASSERT_TRUE(QFile(go).open(QFile::WriteOnly));
    EXPECT_TRUE(waitUntil([&] { return io.spoken.join(' ').contains("Committed in orto"); }));
    EXPECT_EQ(repository.git({"status", "--short"}), "");
}

TEST_F(GitSkillTest, CommitsAndThenAsksToPush) {
    ended("write b.txt x");
    // The commit is made at once; the push needs its own consent.
    EXPECT_EQ(said(commitAndPush),
              "Committed in orto: Fix Push main of orto to origin? Say “confirm”.");
    EXPECT_EQ(confirm(), "Pushed.");
    EXPECT_TRUE(origin.git({"ls-tree", "--name-only", "main"}).contains("b.txt"));
}

TEST_F(GitSkillTest, OfTwoAtWorkEachIsCommittedAndSentAndTheRestIsTold) {
    const JobPointer first = running("write first.txt x");
    const JobPointer second = ended("write second.txt x");
    second->agent = AITarget::gemini;
    const QString branch = second->worktree->branch;
    // Gemini's work lies in a worktree, and commands that concern Codex have to remind of it.
    const QString rest = " The work of Gemini is in worktree " + branch +
                         ": say “merge” to bring it into the project.";
    jobs.cancel(first);
    runTask(jobs.woundUp(first));

    board.mention(second->id);
    // The second job was mentioned last, but the named agent counts for more, so the first job's
    // files are committed.
    EXPECT_EQ(said(commitAndPush, {}, "codex"),
              "Committed in orto: Fix Push main of orto to origin? Say “confirm”.");
    EXPECT_EQ(confirm(), "Pushed." + rest);
    EXPECT_TRUE(origin.git({"ls-tree", "--name-only", "main"}).contains("first.txt"));

    // Without a name the mentioned job is meant: its work is committed in the worktree, and the
    // push after it offers the worktree's branch.
    EXPECT_EQ(said(commit), "Committed in orto: Fix." + rest);
    EXPECT_EQ(said(push), "Push " + branch + " of orto to origin? Say “confirm”.");
    EXPECT_EQ(confirm(), "Pushed." + rest);
    // Codex worked in the project's folder, so there is nothing of it to merge, and Gemini's
    // worktree isn't merged in its stead.
    EXPECT_TRUE(said(merge, {}, "codex").contains("nothing to merge"));
    EXPECT_EQ(said(merge, {}, "gemini"), "Done: merged " + branch + " into main of orto.");
    // The merge has brought new commits to main, which aren't on the server yet.
    EXPECT_EQ(said(push), "Push main of orto to origin? Say “confirm”.");
    EXPECT_EQ(confirm(), "Pushed.");
    EXPECT_TRUE(origin.git({"ls-tree", "--name-only", "main"}).contains("second.txt"));
}

TEST_F(GitSkillTest, TheNamedAgentsWorkAloneIsCommitted) {
    ended("write b.txt x");
    ended("write c.txt x")->agent = AITarget::gemini;
    EXPECT_EQ(said(commit, {}, "codex"),
              "Committed in orto: Fix. The work of Gemini isn't committed yet.");
    EXPECT_EQ(repository.git({"show", "--format=", "--name-only"}), "b.txt");
    // Commits what is left, so that the next part begins without open work.
    said(commit);

    ended("write b.txt y"); // whole files are committed
    ended("write b.txt z")->agent = AITarget::gemini;
    // Both have appended to b.txt, and a file can't be committed in part: naming one agent
    // includes the other's line, which is told.
    EXPECT_EQ(said(commit, {}, "codex"),
              "Committed in orto: Fix. It holds the work of Codex and Gemini.");
}

TEST_F(GitSkillTest, AllThatAgentsHaveDoneIsToldWhereverItIs) {
    ended("write b.txt x; write a.txt y");
    said(commit);
    ended("write c.txt x")->agent = AITarget::gemini;
    said(commit);
    // A change by the user to a file that an agent has committed before.
    repository.write("b.txt", "mine\n");
    const JobPointer first = running("write a.txt z");
    ended("write a.txt z; write d.txt x")->agent = AITarget::gemini;
    jobs.cancel(first);
    runTask(jobs.woundUp(first));

    // Open are "z" in the project's a.txt and "z" and "x" in the worktree: +3. Committed are "x",
    // "y" and "x" in b.txt, a.txt and c.txt: again +3.
    const QString all = "1 file changed and 1 new: a.txt, d.txt; +3 −0. Committed already: 1 file "
                        "changed and 2 new: c.txt, a.txt and 1 more; +3 −0.";
    // Of these, Codex has one open line and two committed ones.
    const QString codexs = "In orto: 1 file changed: a.txt; +1 −0. Committed already: 1 file "
                           "changed and 1 new: a.txt, b.txt; +2 −0.";
    EXPECT_EQ(said(summary), all + others);
    EXPECT_EQ(said(summary, {}, "codex"), codexs + others);
    // The same sentences have to come from the records alone, although the agents were changed
    // after the jobs had ended.
    Restarted later{*this};
    workedOnLast();
    EXPECT_EQ(later.said(summary), all + others);
    EXPECT_EQ(later.said(summary, "codex"), codexs + others);
}

TEST_F(GitSkillTest, WhatAnAgentGoesOnToDoIsItsOwnThoughOthersHaveEndedBesideIt) {
    const QString go = data.filePath("go");
    // This job began first and writes its file only after the other one is over.
    const JobPointer first = runTask(worktrees.submit(request("until " + go + "; write b.txt x")));
    EXPECT_FALSE(ended("text Yes.")->worktree) << "it has left nothing there";
    // Neither has changed anything so far.
    EXPECT_EQ(said(summary), "No files changed.");
    ASSERT_TRUE(QFile(go).open(QFile::WriteOnly));
    ASSERT_TRUE(waitUntil([&] { return !isActive(first->state); }));
    runTask(jobs.woundUp(first));
    // The end of the other job must not have become the line after which changes are somebody
    // else's.
    EXPECT_EQ(said(summary), "1 new file: b.txt; +1 −0.");
    EXPECT_EQ(said(commit), "Committed in orto: Fix");
}

TEST_F(GitSkillTest, ANamedAgentsWorkIsLookedForWhereSomethingOfItIsOpen) {
    const Repository shop;
    shop.write("a.txt", "1\n");
    shop.commitAll();
    const JobPointer old = ended("write b.txt x");
    said(commit);
    io.model().jobs().setProjects({project, {"shop", shop.path()}});
    project = {"shop", shop.path()};
    ended("write c.txt x");

    board.mention(old->id);
    // orto is spoken of, but the open work of Codex is in shop, so that is what is told, with the
    // project named first.
    EXPECT_EQ(said(summary, {}, "codex"), "In shop: 1 new file: c.txt; +1 −0.");
    // Repeated before the commands that follow, so that they don't depend on where the answer
    // before has led the talk.
    board.mention(old->id);
    EXPECT_EQ(said(push, {}, "codex"), "Push main of orto to origin? Say “confirm”.")
        << "what was committed just before";
    board.mention(old->id);
    // Commands that change something stay with the project that is spoken of, unlike the summary.
    // Work elsewhere is reached only by naming its project.
    EXPECT_EQ(said(commit, {}, "codex"), "There's nothing to commit in orto.");
    EXPECT_EQ(said(undo, {}, "codex"), "Codex has nothing to undo in orto that isn't committed.");
    EXPECT_EQ(said(undo, "shop", "codex"), "Undone in shop: c.txt.");
    board.mention(old->id); // nothing is open any more
    EXPECT_EQ(said(summary, {}, "codex"), "In orto: Committed already: 1 new file: b.txt; +1 −0.");
}

TEST_F(GitSkillTest, WhatIsCommittedWhileItsAgentGoesOnIsStillTold) {
    running("write b.txt x");
    // A commit is possible while the agent goes on; the answer adds that more may come.
    EXPECT_EQ(said(commit), "Committed in orto: Fix." + stillAtWork);
    EXPECT_EQ(said(summary), "Committed already: 1 new file: b.txt; +1 −0.");
    // Nothing has been written since, and what is committed isn't offered a second time.
    EXPECT_EQ(said(commit), "There's nothing to commit in orto." + stillAtWork);
}

TEST_F(GitSkillTest, PushesNothingWhereTheNamedAgentsWorkIsUncommitted) {
    ended("write b.txt x");
    // Pushing the older commits would leave out just the work that was asked for. No question is
    // asked, so a later "confirm" has nothing to act on.
    EXPECT_EQ(said(push, {}, "codex"),
              "The work of Codex isn't committed yet: say “commit and push”.");
    EXPECT_FALSE(action);
    said(commitAndPush);
    EXPECT_EQ(confirm(), "Pushed.");
    ended("write c.txt x");
    EXPECT_EQ(said(push),
              "There's nothing to push in orto. The work of Codex isn't committed yet.");
    // Without a remote the commit is still made, and only the second half of the order fails.
    repository.git({"remote", "remove", "origin"});
    EXPECT_EQ(said(commitAndPush),
              "Committed in orto: Fix orto has no server: it lacks the remote “origin”.");
}

TEST_F(GitSkillTest, UndoesNoOlderWorkThanTheNewest) {
    const JobPointer old = ended("write b.txt x");
    const QTemporaryDir diary;
    io.model().jobs().setProjects({project, {"diary", diary.path()}});
    project = {"diary", diary.path()};
    // The newest work of Codex is now in a folder without git, where it can't be undone.
    ended("write c.txt x");
    // The undo doesn't turn to the older job in orto instead, which nobody has asked for.
    EXPECT_EQ(said(undo, {}, "codex"), "diary doesn't use git.");

    Restarted later{*this};
    EXPECT_EQ(later.said(undo, "codex"), "diary doesn't use git.") << "after a restart, too";
    // Once that job is spoken of again, it is the one that is meant.
    board.mention(old->id);
    EXPECT_EQ(said(undo, {}, "codex"), "Undone in orto: b.txt.") << "spoken of since";
}

TEST_F(GitSkillTest, AWorktreeCountsWhileItHoldsWork) {
    const JobPointer first = running("write first.txt x");
    const JobPointer second = ended("write second.txt x");
    second->agent = AITarget::gemini;
    jobs.cancel(first);
    runTask(jobs.woundUp(first));
    // Open work in the worktree and in the project's folder is counted together.
    EXPECT_EQ(said(summary), "2 new files: second.txt, first.txt; +2 −0.");
    // Takes away the only change in the worktree. From then on it holds no work, and neither the
    // commit nor the merge mentions it.
    EXPECT_EQ(said(undo, {}, "gemini"), "Undone in orto: second.txt.");
    EXPECT_EQ(said(commit), "Committed in orto: Fix");
    EXPECT_EQ(said(merge),
              "There's nothing to merge in orto: the changes are already in the project.");
}

TEST_F(GitSkillTest, WhatWaitsToBeMergedIsToldAfterARestart) {
    const JobPointer first = running("write first.txt x");
    ended("write second.txt x")->agent = AITarget::gemini;
    jobs.cancel(first);
    runTask(jobs.woundUp(first));
    // The work is committed, but only on the worktree's branch, so the project doesn't have it
    // yet.
    said(commit, {}, "gemini");

    Restarted later{*this};
    workedOnLast();
    // Three states are kept apart over a restart: open, committed, and committed but still to be
    // merged.
    EXPECT_EQ(later.said(summary), "1 new file: first.txt; +1 −0. Still to be merged: 1 new file: "
                                   "second.txt; +1 −0.");
}

TEST_F(GitSkillTest, PushesWhatAnAgentThatGoesOnHasCommittedInItsWorktree) {
    const JobPointer first = running("");
    const JobPointer second = running("write b.txt x");
    ASSERT_TRUE(second->worktree);
    // Both jobs are at work and belong to the named agent. The first has changed nothing, so the
    // one in the worktree is meant, and its branch is offered.
    EXPECT_EQ(said(commitAndPush, {}, "codex"), "Committed in orto: Fix Push " +
                                                    second->worktree->branch +
                                                    " of orto to origin? Say “confirm”.");
}

TEST_F(GitSkillTest, WhatIsBroughtBackReplacesNothingNew) {
    ended("write b.txt x");
    said(undo);
    // The entry that the undo has left in the history; taking it back would restore b.txt.
    const int undone = io.history().last(History::Kind::deed);
    // The user has made a file of the same name meanwhile, and it must not be overwritten.
    repository.write("b.txt", "the user's own\n");
    const auto back = runTask(io.history().takeBack(undone, History::Extent::one));
    EXPECT_EQ(back.error().message, "b.txt has changed since: I'll leave it as it is.");
    EXPECT_EQ(repository.read("b.txt"), "the user's own\n");
}

TEST_F(GitSkillTest, WhatWasUndoneIsNotTheAgentsAfterARestart) {
    ended("write b.txt x; write c.txt x");
    EXPECT_EQ(said(undo), "Undone in orto: b.txt, c.txt.");
    // The very content that was undone, but written by the user this time. The records must not
    // take it for the agent's because it looks the same.
    repository.write("b.txt", "x\n");
    repository.commitAll();
    Restarted later{*this};
    workedOnLast();
    EXPECT_EQ(later.said(summary), "In orto everything is committed.");
}

TEST_F(GitSkillTest, WaitsUntilItIsKnownWhatIsLeftAfterARestart) {
    ended("write b.txt x");
    Restarted later{*this};
    workedOnLast();
    // Removes the agent's file after the records were read, so what they say of it is out of date.
    repository.git({"clean", "-fdq"});
    // Started but not awaited: the summary has to wait for it, or it would still speak of b.txt.
    const TaskSlot restoring(later.records.restore());
    EXPECT_EQ(later.said(summary), "In orto everything is committed.");
}

TEST_F(GitSkillTest, AWorktreeThatWasThrownAwayHoldsNothing) {
    running("write first.txt x");
    const JobPointer second = ended("write second.txt x");
    second->agent = AITarget::gemini;
    // As if the user had deleted the folder by hand. Its recorded changes can't be committed or
    // merged any more and aren't told.
    QDir(second->worktree->path).removeRecursively();
    EXPECT_EQ(said(summary, {}, "gemini"), "In orto I know of no changes by Gemini.");
    Restarted later{*this};
    workedOnLast();
    EXPECT_EQ(later.said(summary, "gemini"), "In orto I know of no changes by Gemini.");
}

TEST_F(GitSkillTest, WhatIsUndoneAndBroughtBackAfterARestartIsStillTheAgents) {
    ended("write b.txt x");
    Restarted later{*this};
    workedOnLast();
    EXPECT_EQ(later.said(undo), "Undone in orto: b.txt.");
    const int undone = io.history().last(History::Kind::deed);
    // Takes back the undo itself, so the file returns and belongs to the agent again, as the
    // commit shows.
    EXPECT_TRUE(runTask(io.history().takeBack(undone, History::Extent::one)));
    EXPECT_EQ(later.said(commit), "Committed in orto: Fix");
}

TEST_F(GitSkillTest, UndoingAnOrderStopsTheAgentAndTakesOnlyWhatItHasWritten) {
    // A first order that is complete, so that the undo has to leave its file alone.
    git.noteOrder(ended("write first.txt x"));
    io.history().add({History::Kind::request, "and the second"});
    const JobPointer job = running("write b.txt x");
    // Ties the job to the request that was just added to the history.
    job->order = Purpose::now();
    git.noteOrder(job);
    const auto undo = [this] {
        // The history decides which entry a plain "undo" means and how much belongs to it.
        const History::Meant meant = io.history().meant(BackWish::undo);
        return runTask(io.history().takeBack(meant.entry->number, meant.extent)).has_value();
    };
    EXPECT_TRUE(undo());
    // The job was still at work; it has to be stopped, or it might go on writing after the undo.
    EXPECT_FALSE(isActive(job->state));
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "?? first.txt");
    runTask(io.history().doAgain(io.history().meant(BackWish::restore).entry->number));
    EXPECT_EQ(repository.read("b.txt"), "x\n");

    // All or nothing
    io.history().add({History::Kind::deed, "Pushed."});
    EXPECT_FALSE(undo());
    EXPECT_EQ(repository.read("b.txt"), "x\n");
}

TEST_F(GitSkillTest, WhatWasUndoneCanBeHadAgainAfterARestart) {
    const JobPointer job = ended("write b.txt x; write a.txt 2");
    git.noteOrder(job);
    git.noteWork(job);
    // Goes by the entry that noteWork() has left, and takes back all that belongs to the same
    // request.
    EXPECT_TRUE(runTask(io.history().takeBack(job->noted, History::Extent::request)));
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "");

    const auto back = [this] { return io.history().meant(BackWish::restore).entry; };
    io.history().takeUndo(back()->number); // which ends with Vebo
    Restarted later{*this};
    workedOnLast();
    // Offers in the history again what the records know as undone. That takes a moment, hence the
    // wait.
    later.git.start();
    ASSERT_TRUE(waitUntil(back));
    runTask(io.history().doAgain(back()->number));
    EXPECT_EQ(repository.read("b.txt"), "x\n");
    // The file is restored with the line that the agent had appended to the first one.
    EXPECT_EQ(repository.read("a.txt"), "1\n2\n");
    EXPECT_EQ(later.said(commit), "Committed in orto: Fix");
}

TEST_F(GitSkillTest, WhatCannotBeMergedLetsTheOthersPass) {
    running("");
    const QString good = ended("write good.txt x")->worktree->branch;
    const QString bad = ended("write a.txt theirs")->worktree->branch;
    // Conflicts with the line that the second worktree has appended to a.txt; good.txt isn't
    // affected.
    repository.write("a.txt", "mine\n");
    repository.commitAll();
    const QString conflict =
        "There are conflicts with main of orto: I aborted the merge, the changes stay in " + bad +
        '.';
    // The newest work is tried first and can't be merged.
    EXPECT_EQ(said(merge), conflict);
    // The second attempt doesn't stop at the same conflict but goes on to the older worktree. As
    // that isn't the obvious one, the answer quotes its order.
    EXPECT_EQ(said(merge), "Done: merged " + good +
                               " into main of orto. The order was “fix {write good.txt x}”." +
                               stillAtWork + " The work of Codex is in worktree " + bad +
                               ": say “merge” to bring it into the project.");
    // With nothing else to merge, the conflict is reported again.
    EXPECT_EQ(said(merge), conflict);
}

TEST_F(GitSkillTest, MergesWhatIsResolvedMeanwhileBeforeOlderWork) {
    running("");
    ended("write good.txt x");
    const QString resolved = ended("write a.txt theirs")->worktree->branch;
    repository.write("a.txt", "mine\n");
    repository.commitAll();
    EXPECT_TRUE(said(merge).startsWith("There are conflicts"));
    // The same content as in the worktree, so both sides now agree and the conflict is gone.
    repository.write("a.txt", "1\ntheirs\n");
    repository.commitAll();
    // The project has changed since the failure, so the newest work gets its turn again before the
    // older one.
    EXPECT_TRUE(
        said(merge).startsWith("Done: merged " + resolved + " into main of orto." + stillAtWork))
        << qPrintable(io.spoken.last());
}

TEST_F(GitSkillTest, MergingKeepsWhatGitIgnores) {
    repository.write(".gitignore", "*.env\n");
    repository.write("both.env", "mine");
    repository.commitAll();
    running("");
    // Both files are ignored by git, so a merge doesn't carry them over; they would be lost with
    // the worktree.
    const WorktreeInfo worktree = ended("write new.env x; write both.env theirs")->worktree.value();
    // new.env is moved into the project. both.env exists there with other content, so the user's
    // stays and the other one keeps the folder alive.
    EXPECT_EQ(said(merge),
              "Done: merged " + worktree.branch +
                  " into main of orto. both.env differs from the project's and stays in " +
                  worktree.path.sliced(worktree.root.size() + 1) + '.' + stillAtWork);
    EXPECT_EQ(repository.read("new.env"), "x\n");
    EXPECT_EQ(repository.read("both.env"), "mine");
    // The folder that was kept for both.env doesn't count as work to merge.
    EXPECT_EQ(said(merge),
              "There's nothing to merge in orto: the changes are already in the project.");
}

TEST_F(GitSkillTest, WhatNamesItsOwnFolderIsNotMovedOutOfIt) {
    repository.write(".gitignore", ".venv\n");
    repository.commitAll();
    running("");
    const WorktreeInfo worktree = ended("write b.txt x")->worktree.value();
    const QString folder = worktree.path.sliced(worktree.root.size() + 1);
    // The file contains the worktree's own path, as the scripts of a virtual environment do. In
    // another place it would point to a folder that is gone.
    repository.write(folder + "/.venv/bin/activate", worktree.path.toUtf8());
    EXPECT_TRUE(said(merge).endsWith(".venv only works in its own folder and stays in " + folder +
                                     ": the project needs a new one." + stillAtWork));
    EXPECT_FALSE(QFile::exists(repository.path() + "/.venv"));
}

TEST_F(GitSkillTest, AJobWithoutChangesLeavesNoWorktree) {
    const Repository module;
    module.write("m.txt", "1\n");
    module.commitAll();
    // Git by default refuses to fetch a submodule from a local path. A worktree of a project with
    // submodules is the harder case, since git doesn't remove one without being forced.
    repository.git({"-c", "protocol.file.allow=always", "submodule", "add", module.path(), "sub"});
    repository.commitAll();
    running("");
    // Whether a job succeeds or fails makes no difference: what counts is that it has left no
    // changes.
    for (const char *script : {"text Yes.", "fail No network"}) {
        EXPECT_FALSE(ended(script)->worktree) << script;
    }
    EXPECT_EQ(
        QDir(repository.path() + "/.vebo/worktrees").entryList(QDir::NoDotAndDotDot | QDir::Dirs),
        QStringList());
    // The branch made for the worktree is gone as well.
    EXPECT_EQ(repository.git({"branch"}), "* main");
}

TEST_F(GitSkillTest, AProjectInsideARepositoryIsWorkedOnThere) {
    repository.write("web/index.html", "1\n");
    repository.commitAll();
    project = {"web", repository.path() + "/web"};
    running("");
    const JobPointer job = ended("write new.txt x");
    // The worktree covers the whole repository, so the job works in the same subfolder of it, and
    // projectFolder() leads from there back to the project.
    EXPECT_EQ(job->options.cwd, job->worktree->path + "/web");
    EXPECT_EQ(projectFolder(job->options.cwd), project.path);
    said(merge);
    EXPECT_EQ(repository.read("web/new.txt"), "x\n");
}

TEST_F(GitSkillTest, AFolderInWhichSomebodyWorksStays) {
    running("");
    const JobPointer job = ended("write b.txt x");
    const WorktreeInfo worktree = job->worktree.value();
    // Continues the conversation, and therefore works in the worktree where it began.
    const JobPointer continued = running("", job->run->sessionID());
    EXPECT_EQ(continued->worktree, worktree);
    EXPECT_TRUE(said(merge).contains("still working"));

    jobs.cancel(continued);
    QProcess terminal;
    terminal.setWorkingDirectory(worktree.path);
    // Runs until its input is closed, and so stands for a shell that the user has open in the
    // folder.
    terminal.start("cat");
    ASSERT_TRUE(terminal.waitForStarted());
    EXPECT_TRUE(said(merge).startsWith("Done"));
    // The work is merged, but the folder stays, because a process still has it as its working
    // directory.
    EXPECT_TRUE(QFile::exists(worktree.path));
    terminal.closeWriteChannel();
    terminal.waitForFinished();
}

TEST_F(GitSkillTest, AJobCanBeStoppedWhileItsWorktreeIsMade) {
    running("");
    trust(repository.path()); // or its hooks wouldn't run
    // Git runs this hook while it adds the worktree. It reports that it has begun and then waits
    // for "go", which leaves the submission half done for as long as the test needs.
    repository.hook("post-checkout", "cd " + data.path().toUtf8() +
                                         "; touch making; until [ -e go ]; do sleep 0.01; done");
    TaskGroup submissions;
    submissions.start(worktrees.submit(request("")));
    ASSERT_TRUE(waitUntil([&] { return QFile::exists(data.filePath("making")); }));
    worktrees.cancelAll();
    // The hook only asks whether the name exists, so a folder will do.
    QDir(data.path()).mkdir("go");

    const JobPointer next = running("");
    // The job at work and the next one: the cancelled submission hasn't become a job.
    EXPECT_EQ(jobs.jobs().size(), 2);
    // The branch of the half-made worktree is gone, too; only that of the next job is beside main.
    EXPECT_EQ(repository.git({"branch", "--format=%(refname:short)"}),
              "main\n" + next->worktree.value().branch);
}

TEST_F(GitSkillTest, WithoutAWorktreeAJobWaitsForItsTurn) {
    running("");
    trust(repository.path()); // or its hooks wouldn't run
    // A failing post-checkout hook makes git report that adding the worktree failed.
    repository.hook("post-checkout", "exit 1");
    const JobPointer job = runTask(worktrees.submit(request("")));
    // The job isn't refused but waits for the project's folder, which the running job occupies.
    EXPECT_EQ(job->state, JobState::queued);
    EXPECT_EQ(repository.git({"branch"}), "* main");
}
