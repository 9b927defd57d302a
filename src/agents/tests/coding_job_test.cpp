#include "agents/approvals/option_matcher.h"
#include "agents/jobs/job_records.h"
#include "agents/projects/diff_summary.h"
#include "agents/providers/coding_agent.h"
#include "agents/tests/repository.h"
#include "testing/run_task.h"
#include "testing/user_programs.h"

using namespace vebo;

/// From the request to what is said about its changes, with an agent program and a repository.
TEST(CodingJob, AsksIsAnsweredAndChangesItsProject) {
    UserPrograms::installAgent("claude");
    const Repository repository;
    repository.write("a.txt", "1\n");
    repository.commitAll();
    // This stays uncommitted, so the job starts in a project that already differs from its last
    // commit; the spoken diff must name b.txt alone.
    repository.write("a.txt", "the user's own change\n");

    SystemClock clock;
    PetSignals pet;
    JobManager jobs({{AITarget::claudeCode, makeProvider<AITarget::claudeCode>(clock)}}, pet);
    const QTemporaryDir data;
    JobRecords records(jobs, data.filePath("jobs.json"));
    jobs.onStart = [&](const JobPointer &job) -> Task<Result<>> {
        co_await records.begin(job);
        co_return Result<>();
    };
    jobs.onEnd = [&](const JobPointer &job) { return records.end(job); };
    JobRequest request{
        .project = Project{"orto", repository.path()},
        .prompt = "fix it {ask Bash npm test; question; write b.txt x; result The tests pass.}"};
    const auto job = jobs.submit(request);
    // The wait of 60 keeps this second job at work until cancelAll stops it below.
    request.prompt = "and more {child; wait 60}";
    const auto next = jobs.submit(request);
    const RunViewModel &run = *job->run;

    ASSERT_TRUE(waitUntil([&] { return run.permission().has_value(); }));
    EXPECT_EQ(run.permission()->summary, "npm test");
    EXPECT_EQ(job->state, JobState::waiting);
    ASSERT_TRUE(jobs.answerPermission(job, run.permission()->id, {PermissionReply::Kind::allow}));

    ASSERT_TRUE(waitUntil([&] { return run.draft().has_value(); }));
    QuestionDraft draft = *run.draft();
    // The two spoken choices are matched against the options, the second of them to several at
    // once, and become "SQLite" and "English, German". The third question has no options, so
    // "notes" is taken as it is. The current question is read again in each round, because an
    // answer moves the draft on.
    for (const char *spoken : {"la seconda", "the first and the last", "notes"}) {
        QStringList labels;
        for (const AgentQuestion::Option &option : draft.current()->options)
            labels.append(option.label);
        if (labels.isEmpty())
            draft.answer(spoken);
        else
            draft.chooseAll(OptionMatcher::match(spoken, labels));
    }
    ASSERT_TRUE(draft.isComplete());
    ASSERT_TRUE(jobs.answerPermission(job, run.permission()->id,
                                      {PermissionReply::Kind::answers, draft.answers}));

    ASSERT_TRUE(waitUntil([&] { return job->state == JobState::done; }));
    EXPECT_EQ(run.transcript().plainText(), "You said: SQLite; English, German; notes.");
    // The state is done before the work after the end is over; job->diff is read only after this
    // wait.
    runTask(jobs.woundUp(job));
    EXPECT_EQ(DiffSummary::spoken(job->diff.value(), Language::english),
              "1 new file: b.txt; +1 −0.");

    ASSERT_TRUE(waitUntil([&] { return next->run->transcript().hasText(); }))
        << "the next one starts by itself";
    jobs.cancelAll([](const Job &) { return true; });
    EXPECT_EQ(next->state, JobState::stopped);
    EXPECT_EQ(repository.git({"status", "--porcelain"}), "M a.txt\n?? b.txt");
}
