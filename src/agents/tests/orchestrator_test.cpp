/*
 * Checks how a plan of tasks is handed out to agents and how its jobs are summed up when they have
 * ended. The fixture collects the submitted jobs in a list instead of running them, and a test
 * then reports their results through recordGroup. What the user hears is read from the fake
 * skill's speech and toasts. A clock set by hand decides when a delayed summary is spoken.
 */
#include "agents/jobs/orchestrator.h"

#include <gtest/gtest.h>

#include "model/state/jobs_state.h"
#include "model/tests/fake_skill_io.h"
#include "testing/manual_clock.h"

using namespace vebo;
using enum AITarget;

namespace {

struct OrchestratorTest : testing::Test {
    OrchestratorTest() {
        io.model().jobs().setProjects({{"orto", "/orto"}, {"shop", "/shop"}});
        orchestrator.onSummary = [this](const QString &summary) { handedOn.append(summary); };
    }

    DeedOutcome orchestrate(const QList<AITarget> &able, Announce announce = Announce::yes) {
        const auto submit = [this](AITarget agent, const Project &project, const QString &task) {
            jobs.append({agent, project, task});
        };
        return orchestrator.orchestrate(plan, able, submit, announce);
    }

    ManualClock clock;
    // The order of these members matters: io takes the clock and the orchestrator takes io, so
    // each has to exist before the next.
    FakeSkillIO io{clock};
    Orchestrator orchestrator{io};
    // The three tasks stand for a named agent, a project that does not exist, and a project
    // written with a capital that has to be found as "shop" all the same.
    deed::Orchestrate plan{
        {{"orto", "codex", "fix"}, {"moon", "auto", "fly"}, {"Shop", "auto", "test"}}};
    QList<JobRequest> jobs;
    QStringList handedOn;
};

} // namespace

TEST_F(OrchestratorTest, GivesTheTasksToAgentsThatAreReady) {
    const QString line =
        "Starting 2 jobs in parallel: orto with Codex, shop with Claude Code. I'll "
        "tell you when they finish. Can't find: moon.";
    // Both agents are ready, and the task marked "auto" goes to Claude Code.
    EXPECT_EQ(orchestrate({claudeCode, codex}), DeedOutcome{line});
    // Taking the line out makes sure that the later checks see only what was said after it.
    EXPECT_EQ(io.spoken.takeLast(), line);
    // Codex is named for orto but is not ready, so the task goes to the agent that is. Without an
    // announcement the start is only shown, but the missing project is still spoken.
    orchestrate({claudeCode}, Announce::no);
    EXPECT_TRUE(io.toast().contains("orto with Claude Code"));
    EXPECT_EQ(io.spoken.takeLast(), "Can't find: moon.");

    EXPECT_EQ(orchestrate({}).kind, DeedOutcome::Kind::failed);
    // Only the unknown project is left, which gives a different outcome from having no agent.
    plan.tasks = {plan.tasks[1]};
    EXPECT_EQ(orchestrate({codex}, Announce::no).kind, DeedOutcome::Kind::notFound);
    EXPECT_EQ(io.spoken.last(), "Can't find: moon.");
    // Two jobs from each of the first two calls; the two that failed have submitted nothing.
    EXPECT_EQ(jobs.size(), 4);
}

TEST_F(OrchestratorTest, KeepsToTheAgentThatIsNamed) {
    for (const AITarget agent : {claudeCode, codex, gemini}) {
        plan.tasks = {{"shop", agentEntry(agent).program, "test"}};
        orchestrate({claudeCode, codex, gemini});
        EXPECT_EQ(jobs.last().agent, agent);
    }
}

TEST_F(OrchestratorTest, SumsUpWhenTheLastJobHasEnded) {
    plan.notifyEach = false;
    // Removes the unknown project, so jobs[0] is orto and jobs[1] is shop.
    plan.tasks.removeAt(1);
    orchestrate({codex}, Announce::no);
    EXPECT_TRUE(orchestrator.isQuiet(jobs[1]));
    // The jobs end in the reverse order, yet the summary names them in the order of the plan.
    orchestrator.recordGroup(jobs[1], JobGroup::Result{true, "no network"});
    EXPECT_TRUE(handedOn.isEmpty());
    orchestrator.recordGroup(jobs[0], JobGroup::Result{});
    EXPECT_EQ(handedOn, QStringList{"All done: 2 jobs. orto: done. shop: problem, no network."});
    // The summary is handed on at once but spoken only after a delay.
    EXPECT_TRUE(io.spoken.isEmpty());
    clock.advance(4s);
    EXPECT_EQ(io.spoken, handedOn);
    EXPECT_FALSE(orchestrator.isQuiet(jobs[1]));
}

TEST_F(OrchestratorTest, ACancelledJobLeavesItsGroup) {
    orchestrate({codex});
    orchestrator.recordGroup(jobs[0], std::nullopt);
    // With every job cancelled there is nothing to sum up. The next group has the same projects
    // and tasks, so the old one must not catch its results.
    orchestrator.recordGroup(jobs[1], std::nullopt);
    orchestrate({codex});
    orchestrator.recordGroup(jobs[2], JobGroup::Result{});
    orchestrator.recordGroup(jobs[3], std::nullopt);
    // The only summary is that of the second group, and it counts just the job that was not
    // cancelled.
    EXPECT_EQ(handedOn, QStringList{"Done: 1 job. orto: done."});
}
