/*
 * Runs the job manager against a scripted agent and checks which jobs run, wait, end or are
 * forgotten. A test submits jobs, then plays the agent by sending events through the callback that
 * the manager handed over at the start. The manager's own callbacks write what they hear into the
 * fixture, so a test can compare the order of events as well as the states. Job numbers count from
 * 1 in the order of submission, and the tests use them to find an agent's run. Where a start or an
 * end has to be held back, a Completion serves as the gate.
 */
#include "agents/jobs/job_manager.h"

#include <gtest/gtest.h>
#include <QDir>

#include "testing/run_task.h"

using namespace vebo;

namespace {

/// An agent that does what the test says.
class ScriptedProvider {
public:
    struct Started {
        QString prompt;
        RunOptions options;
        AIEvents report;
        QList<std::pair<QString, PermissionReply>> answers{}; ///< by the requests' ids
        bool isAlive = true;
        std::optional<Completion<>> exit{}; ///< for an agent that lingers after its end
        bool serves = false;                ///< it has answered, and a command of its own runs
    };

    // A std::map leaves its elements in place when others are added, which matters because every
    // Run keeps a reference into it.
    std::map<int, Started> runs; ///< by the jobs' numbers
    // While this is set, a start gives the error back and leaves no entry in runs.
    std::optional<Error> error;

    // Never suspends, so there is nothing to wait for between submitting a free job and finding
    // its entry. The entry belongs to the provider and not to the run, so a test can still read it
    // after the manager has let go of the run.
    Task<Result<std::shared_ptr<AIRun>>> start(QString prompt, RunOptions options,
                                               AIEvents events) {
        if (error)
            co_return std::unexpected(*error);
        runs[options.jobID] = {prompt, options, std::move(events)};
        co_return std::make_shared<Run>(runs[options.jobID]);
    }

private:
    struct Run : AIRun {
        Started &started;

        explicit Run(Started &run)
            : started(run) {}
        // Shows a test that the manager has released the run.
        ~Run() override { started.isAlive = false; }
        // The failure is reported from inside the call, so the manager gets the event while it is
        // still cancelling.
        void cancel() override { started.report(ai::Failed{"Cancelled"}); }
        // Returns at once unless the test has set a gate; then the process seems to live on until
        // the gate is completed.
        Task<> ended() override {
            if (started.exit)
                co_await *started.exit;
        }
        // Takes a further prompt only while serves is set, and clears it in the same step. A
        // second prompt is therefore refused until the test sets it again.
        bool goOn(const QString &prompt) override {
            if (started.serves)
                started.prompt = prompt;
            return std::exchange(started.serves, false);
        }
        void respond(const PermissionRequest &request, const PermissionReply &reply) override {
            started.answers.append({request.id, reply});
        }
    };
};

const PermissionReply allow{PermissionReply::Kind::allow};
const PermissionReply deny{PermissionReply::Kind::deny};

class JobManagerTest : public testing::Test {
protected:
    // Only failures, ends and permission requests are written down; an answer or a start leaves no
    // trace in heard.
    JobManagerTest() {
        jobs.onChange = [this] { ++changes; };
        jobs.onEvent = [this](const std::shared_ptr<Job> &job, const AIEvent &event) {
            if (std::holds_alternative<ai::Failed>(event))
                heard.append(QString("%1 failed").arg(job->id));
            if (std::holds_alternative<ai::Finished>(event))
                heard.append(QString("%1 finished").arg(job->id));
            if (const auto *request = std::get_if<PermissionRequest>(&event))
                heard.append(QString("%1 asks %2").arg(job->id).arg(request->id));
        };
    }

    // The project is named after the last part of its path, so "/shop" gives "shop".
    std::shared_ptr<Job> submit(const QString &path, const RunOptions &options = {},
                                AITarget target = AITarget::claudeCode) {
        return jobs.submit({.agent = target,
                            .project = Project{.name = path.section('/', -1), .path = path},
                            .prompt = "fix it",
                            .options = options});
    }
    JobState state(const std::shared_ptr<Job> &job) const { return job->state; }
    void report(const std::shared_ptr<Job> &job, const AIEvent &event) {
        agent->runs.at(job->id).report(event);
    }
    // Needs a transcript with at least one item, since last() must not be called on an empty list.
    static QString lastNote(const std::shared_ptr<Job> &job) {
        return job->run->transcript().items.last().text;
    }

    std::shared_ptr<ScriptedProvider> agent = std::make_shared<ScriptedProvider>();
    // The bound function holds its own shared pointer, so the agent lives as long as any copy of
    // the provider. Both targets below lead to the same runs.
    AIProvider provider = std::bind_front(&ScriptedProvider::start, agent);
    PetSignals pet;
    // Must stay below provider and pet: members are initialised in the order they are declared,
    // and this one uses both. Targets other than these two have no provider here.
    JobManager jobs{{{AITarget::claudeCode, provider}, {AITarget::codex, provider}}, pet};
    QStringList heard;
    int changes = 0;
};

} // namespace

TEST_F(JobManagerTest, TheSecondJobOfAProjectWaitsForTheFirst) {
    const auto first = submit("/shop"), second = submit("/shop"), beside = submit("/orto");
    // A different agent in the same folder, so it is the folder and not the agent that makes it
    // wait.
    const auto other = submit("/shop", {}, AITarget::codex);
    EXPECT_EQ(state(first), JobState::running);
    EXPECT_EQ(state(beside), JobState::running);
    EXPECT_EQ(state(second), JobState::queued);
    EXPECT_EQ(state(other), JobState::queued) << "two agents would spoil each other's changes";
    EXPECT_EQ(lastNote(second), "Queued behind the previous job in this session");
    EXPECT_EQ(agent->runs.at(1).options.cwd, "/shop");
    EXPECT_EQ(agent->runs.at(1).options.jobID, 1);

    // A failure frees the folder just as a proper end does. The jobs then get their turn in the
    // order they came: 2 before 4.
    report(first, ai::Failed{"no network"});
    EXPECT_EQ(state(second), JobState::running);
    EXPECT_EQ(state(other), JobState::queued);
    report(second, ai::Finished{"ok", "S"});
    EXPECT_EQ(state(other), JobState::running);
    EXPECT_EQ(heard, (QStringList{"1 failed", "2 finished"}));
}

TEST_F(JobManagerTest, WhoWaitsForTheUserLetsNobodyIn) {
    const auto first = submit("/shop");
    // The job now waits for the user instead of running, yet it keeps the folder.
    report(first, PermissionRequest{.id = "a"});
    EXPECT_EQ(state(submit("/shop")), JobState::queued);
    // There is no provider for this target in the fixture, but the key is settled all the same,
    // and the path plays no part in it.
    const auto chat = submit("/orto", {}, AITarget::chatgpt);
    EXPECT_EQ(chat->key, "app:chatgpt") << "which does one thing at a time";
}

TEST_F(JobManagerTest, WhoHasAnsweredHoldsNothing) {
    const auto server = submit("/shop"), other = submit("/shop", {}, AITarget::codex);
    EXPECT_EQ(state(other), JobState::queued);
    agent->runs.at(1).serves = true;
    // An answer without an end is enough to free the folder, although the run is still there and
    // can be given more to do.
    report(server, ai::Answer{"It runs."});
    EXPECT_EQ(state(other), JobState::running);
    EXPECT_FALSE(jobs.isAtWork(*server));
    report(other, ai::Finished{});

    // The first prompt was the same text, so without this the check below would pass even if
    // nothing new had arrived.
    agent->runs.at(1).prompt.clear();
    // The manager returns the old job instead of a new one, because its run takes the prompt
    // through goOn.
    EXPECT_EQ(submit("/shop"), server) << "where the server shows what is changed";
    EXPECT_EQ(agent->runs.at(1).prompt, "fix it");
    // Taking the prompt has cleared serves, so the job holds its folder once more and the newcomer
    // has to wait.
    EXPECT_EQ(state(submit("/shop")), JobState::queued) << "it works again";
}

// Two gates stand between the end of one job and the start of the next in its folder. They are
// opened one at a time to show that neither is skipped.
TEST_F(JobManagerTest, TheNextJobWaitsForTheLastOnesProcessAndForItsSummary) {
    const Completion<> exit, summary;
    bool sumsUp = false;
    jobs.onEnd = [&](const std::shared_ptr<Job> &) {
        sumsUp = true;
        // The gate is passed as a parameter because a coroutine keeps its parameters, but not the
        // captures of a lambda that is gone by the time it resumes.
        return [](Completion<> wait) -> Task<> { co_await wait; }(summary);
    };
    const auto first = submit("/shop");
    agent->runs.at(1).exit = exit;
    jobs.cancel(first);
    submit("/shop", {}, AITarget::codex);
    submit("/orto");
    // Job 3 works in another folder, so the lingering process does not hold it up.
    EXPECT_TRUE(agent->runs.contains(3));
    // The summary is asked for only after the process has ended, not when the job is cancelled.
    EXPECT_FALSE(sumsUp);

    exit.complete();
    ASSERT_TRUE(waitUntil([&] { return sumsUp; }));
    // Gives a start that is already due the chance to happen; otherwise the next check could pass
    // merely because it came too early.
    QCoreApplication::processEvents();
    EXPECT_FALSE(agent->runs.contains(2));
    summary.complete();
    EXPECT_TRUE(waitUntil([this] { return agent->runs.contains(2); }));
}

TEST_F(JobManagerTest, ARunningSessionIsNotResumedBesideItself) {
    const auto first = submit("/shop");
    // The session's name is known only from this event on; the job was submitted without one.
    report(first, ai::Started{"S"});
    // The request names no project, so the session is all that ties it to the first job.
    JobRequest request{.prompt = "and tests", .options = {.resumeID = "S"}};
    EXPECT_EQ(state(jobs.submit(request)), JobState::queued);
    EXPECT_EQ(state(jobs.submit(request)), JobState::queued);
    // Another session has a key of its own and does not wait behind the two that are queued for S.
    request.options.resumeID = "T";
    EXPECT_EQ(state(jobs.submit(request)), JobState::running);
}

// Both jobs belong to the same repository, but the second changes files only in its worktree. Its
// working folder has to be the worktree's path and not the project's.
TEST_F(JobManagerTest, AWorktreeOfItsOwnLetsAJobRunBesideTheOthers) {
    submit("/shop");
    const WorktreeInfo worktree{"/shop", "/shop/.vebo/worktrees/job-2-a", "vebo/job-2-a"};
    const JobRequest request{.project = Project{"shop", "/shop"},
                             .prompt = "and this",
                             .gitRoot = "/shop",
                             .worktree = worktree};
    const auto second = jobs.submit(request);
    EXPECT_EQ(state(second), JobState::running);
    EXPECT_EQ(second->options.cwd, worktree.path);
}

TEST_F(JobManagerTest, EveryAnswerReachesItsOwnRequest) {
    const auto job = submit("/shop");
    report(job, PermissionRequest{.id = "a"});
    // The second request is kept back while the first is open: it is neither shown nor passed on
    // to onEvent until its turn comes.
    report(job, PermissionRequest{.id = "b"});
    EXPECT_EQ(state(job), JobState::waiting);
    EXPECT_EQ(job->run->permission()->id, "a") << "the user is answering it";
    EXPECT_EQ(heard, QStringList{"1 asks a"});

    // It has arrived but is not the one being shown, so an answer to it is refused and does not
    // reach the agent.
    EXPECT_FALSE(jobs.answerPermission(job, "b", allow));
    EXPECT_TRUE(jobs.answerPermission(job, "a", deny));
    EXPECT_EQ(job->run->permission()->id, "b");
    // Answering the first brings up the second at once, so the job goes on waiting and runs again
    // only after the last answer.
    EXPECT_EQ(state(job), JobState::waiting);
    EXPECT_EQ(heard, (QStringList{"1 asks a", "1 asks b"}));

    EXPECT_FALSE(jobs.answerPermission(job, "a", allow)) << "a second tap on the same button";
    EXPECT_TRUE(jobs.answerPermission(job, "b", allow));
    EXPECT_EQ(state(job), JobState::running);
    // The two refused answers are missing here: the agent gets one reply for each request, in the
    // order they were given.
    const QList<std::pair<QString, PermissionReply>> answers{{"a", deny}, {"b", allow}};
    EXPECT_EQ(agent->runs.at(1).answers, answers);
}

TEST_F(JobManagerTest, TheEndLeavesNoRequestOpen) {
    const auto job = submit("/shop");
    report(job, PermissionRequest{.id = "a"});
    report(job, PermissionRequest{.id = "b"});
    // The end closes the open request and drops the one behind it, which is why "1 asks b" is
    // never heard.
    report(job, ai::Failed{"crashed"});
    EXPECT_FALSE(job->run->permission());
    EXPECT_EQ(state(job), JobState::failed);
    // What the agent still reports after its end changes nothing: no request opens, the state
    // stays failed and onEvent is not called.
    report(job, PermissionRequest{.id = "c"});
    report(job, ai::Finished{});
    EXPECT_FALSE(job->run->permission());
    EXPECT_EQ(state(job), JobState::failed);
    EXPECT_EQ(heard, (QStringList{"1 asks a", "1 failed"}));
}

TEST_F(JobManagerTest, AllowingARefusedToolStartsAnotherRun) {
    const WorktreeInfo worktree{"/shop", "/shop/w", "w"};
    const auto job = jobs.submit({.project = Project{"shop", "/shop"},
                                  .prompt = "test it",
                                  .options = {.fullAuto = true, .allowedTools = {"Edit"}},
                                  .gitRoot = "/shop",
                                  .worktree = worktree});
    // A request with a retryRule is about a tool that was already refused. It can still be
    // answered after the run has finished, and allowing it means resuming the session in a new
    // job.
    const PermissionRequest refused{.id = "a", .retryRule = "Bash(npm test)"};
    report(job, refused);
    report(job, ai::Finished{"", "S"});
    ASSERT_TRUE(jobs.answerPermission(job, "a", allow));
    ASSERT_EQ(jobs.jobs().size(), 2);
    const auto again = jobs.jobs().last();
    EXPECT_EQ(again->prompt, "Permission granted — please continue.");
    // The session comes from the end of the first run and the folder from the worktree. The list
    // of tools holds just the new rule; "Edit" from the first job is not carried over.
    EXPECT_EQ(again->options, (RunOptions{.cwd = "/shop/w",
                                          .resumeID = "S",
                                          .fullAuto = true,
                                          .allowedTools = {"Bash(npm test)"},
                                          .jobID = 2}));
    EXPECT_EQ(again->worktree, worktree);

    report(again, refused);
    report(again, ai::Finished{"", "S"});
    // A refusal is accepted too, but it only closes the request: there are still two jobs.
    EXPECT_TRUE(jobs.answerPermission(again, "a", deny));
    EXPECT_EQ(jobs.jobs().size(), 2);
}

TEST_F(JobManagerTest, CancellingStopsWhatRunsAndForgetsWhatWaits) {
    const auto first = submit("/shop"), second = submit("/shop"), third = submit("/shop");
    // Stays at zero, because a job that the user stops is not an event for the pet to act out.
    int scenes = 0; // of the pet
    for (const auto &job : {first, second, third})
        QObject::connect(job->run.get(), &RunViewModel::happened, [&] { ++scenes; });
    // This job has never started, so there is no agent to stop; it only leaves the queue and is
    // marked as stopped.
    jobs.cancel(second);
    EXPECT_EQ(state(second), JobState::stopped);
    EXPECT_EQ(lastNote(second), "Cancelled");
    jobs.cancelAll([](const Job &) { return true; });
    EXPECT_EQ(state(first), JobState::stopped);
    EXPECT_EQ(state(third), JobState::stopped);
    for (const auto &job : {first, second, third})
        EXPECT_EQ(job->run->status(), RunViewModel::Status::stopped);
    EXPECT_EQ(scenes, 0);
    EXPECT_EQ(agent->runs.size(), 1) << "only the first has ever started";
    // The waiting job goes before the running one. If the first were stopped while the third was
    // still queued, the third would be next in line for the folder.
    EXPECT_EQ(heard, (QStringList{"2 failed", "3 failed", "1 failed"}));
}

TEST_F(JobManagerTest, MayBeCancelledBeforeItsAgentStarts) {
    const Completion<> ready;
    // Holds every job at the point between getting its turn and the start of its agent.
    jobs.onStart = [ready](const std::shared_ptr<Job> &) {
        return [](Completion<> wait) -> Task<Result<>> {
            co_await wait;
            co_return Result<>();
        }(ready);
    };
    const auto first = submit("/shop"), second = submit("/shop");
    jobs.cancel(first);
    EXPECT_EQ(state(first), JobState::stopped);
    // The state runs ahead of the agent: the job has its turn, although the gate still keeps its
    // agent from starting.
    EXPECT_EQ(state(second), JobState::running);
    EXPECT_TRUE(agent->runs.empty());
    // Opens the gate for both jobs, but the cancelled one must not reach the provider any more.
    ready.complete();
    EXPECT_TRUE(waitUntil([this] { return agent->runs.size() == 1; }));
    EXPECT_TRUE(agent->runs.contains(2));
}

TEST_F(JobManagerTest, AnAgentThatCannotStartFailsItsJob) {
    agent->error = Error{.message = "Claude Code CLI not found"};
    const auto job = submit("/shop"), next = submit("/shop");
    EXPECT_EQ(state(job), JobState::failed);
    EXPECT_EQ(lastNote(job), "Claude Code CLI not found");
    // A failed start frees the folder like any other end, so the next job gets its turn and fails
    // for the same reason instead of waiting for good.
    EXPECT_EQ(state(next), JobState::failed);
    // This target has no provider, which fails the job as well. Without a project its folder is
    // the user's home.
    EXPECT_EQ(state(jobs.submit({.agent = AITarget::gemini, .prompt = "hi"})), JobState::failed);
    EXPECT_EQ(jobs.jobs().last()->options.cwd, QDir::homePath());
}

TEST_F(JobManagerTest, KeepsTheLastJobsAndAllThatStillRun) {
    for (int number = 1; number <= 20; ++number) {
        const auto job = submit(QString("/%1").arg(number));
        // Jobs 1 to 3 are left running and 4 to 20 end at once.
        if (number > 3)
            report(job, ai::Finished{});
    }
    // The three running jobs stay whatever their age, and beside them the last twelve that ended:
    // 3 + 12 = 15. The list therefore jumps from job 3 to job 9.
    ASSERT_EQ(jobs.jobs().size(), 15);
    EXPECT_EQ(jobs.jobs()[2]->id, 3);
    EXPECT_EQ(jobs.jobs()[3]->id, 9);
    // Job 8 is the newest of those dropped; its run has to go with it.
    EXPECT_FALSE(agent->runs.at(8).isAlive);

    const QList<JobSummary> summaries = jobs.summaries();
    // The summaries are a shorter list than the jobs kept, with the newest at the end.
    ASSERT_EQ(summaries.size(), 6);
    EXPECT_EQ(summaries.last(), (JobSummary{20, AITarget::claudeCode, "20", "fix it", "done"}));
}

TEST_F(JobManagerTest, AnEventMayLeadToTheNextJob) {
    // Each end submits and finishes another job from within the callback, so the calls nest until
    // job 40. Every job has a folder of its own and need not wait for the one that is still being
    // reported.
    jobs.onEvent = [this](const std::shared_ptr<Job> &job, const AIEvent &event) {
        if (std::holds_alternative<ai::Finished>(event) && job->id < 40)
            report(submit(QString("/%1").arg(job->id)), ai::Finished{});
    };
    report(submit("/shop"), ai::Finished{});
    EXPECT_EQ(jobs.nextID(), 41);
}
