/*
 * Checks the queue that lets one job per key run and names the next one when it ends, and the
 * rules by which a key is made. The first test follows a single queue from start to end, so each
 * step depends on those before it. A submit returns true when the job may start at once.
 */
#include "agents/jobs/job_queue.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(JobQueue, JobsOfOneKeyWaitForEachOther) {
    JobQueue queue;
    EXPECT_TRUE(queue.submit(1, "a"));
    EXPECT_FALSE(queue.submit(2, "a"));
    EXPECT_FALSE(queue.submit(3, "a"));
    EXPECT_FALSE(queue.submit(4, "a"));
    EXPECT_TRUE(queue.submit(5, "b"));

    queue.setWaiting(2, true);
    EXPECT_EQ(queue.state(2), JobState::queued) << "only a running job can wait for the user";
    queue.setWaiting(1, true);
    EXPECT_FALSE(queue.submit(6, "a")) << "while it waits for the user it holds its key";
    queue.setWaiting(1, false);
    EXPECT_EQ(queue.state(1), JobState::running);

    EXPECT_TRUE(queue.dropQueued(2));
    // Only a queued job can be dropped: 2 is already gone and 1 is running.
    EXPECT_FALSE(queue.dropQueued(2));
    EXPECT_FALSE(queue.dropQueued(1));
    EXPECT_EQ(queue.finish(4, false), std::nullopt) << "it has not even started";
    // Job 2 was dropped, so the turn passes to 3.
    EXPECT_EQ(queue.finish(1, false), 3);
    // A second end is ignored: it gives no further turn and does not turn done into failed.
    EXPECT_EQ(queue.finish(1, true), std::nullopt);
    EXPECT_EQ(queue.state(1), JobState::done);
    EXPECT_EQ(queue.finish(3, true), 4);
    EXPECT_EQ(queue.state(3), JobState::failed);
    EXPECT_EQ(queue.finish(5, false), std::nullopt);
    EXPECT_EQ(queue.state(7), std::nullopt);
}

TEST(JobQueue, TheKeyNamesTheSessionOrTheFolder) {
    // A session comes before the path, and an app's key before both.
    const auto key = [](AITarget agent, std::optional<QString> session,
                        std::optional<QString> path) {
        return JobQueue::key(agent, session, path);
    };
    EXPECT_EQ(key(AITarget::codex, "S", "/p"), "codex:S");
    EXPECT_EQ(key(AITarget::claudeCode, {}, "/p"), "claudeCode:new:/p");
    EXPECT_EQ(key(AITarget::gemini, {}, {}), "gemini:new:~");
    EXPECT_EQ(key(AITarget::chatgpt, "S", "/p"), "app:chatgpt");
}
