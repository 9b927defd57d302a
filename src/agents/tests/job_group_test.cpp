/*
 * Feeds results to a group of jobs one by one and checks which ones it takes, when it counts as
 * complete and how its summary reads in English and Italian.
 */
#include "agents/jobs/orchestrator.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(JobGroup, TellsHowAllJobsWent) {
    JobGroup group{{{"shop", "test"}, {"shop", "test"}, {"orto", "fix"}}};
    EXPECT_TRUE(group.record("shop", "test", JobGroup::Result{false, "ok"}));
    // Project and task have to match together: each of these names is in the group, but not as
    // this pair.
    EXPECT_FALSE(group.record("shop", "fix", {}));
    EXPECT_FALSE(group.record({}, "test", {}));
    EXPECT_TRUE(group.record("orto", "fix", JobGroup::Result{true, "no network"}));
    EXPECT_FALSE(group.isComplete());
    EXPECT_EQ(group.summary(Language::english),
              "All done: 3 jobs. shop: done. shop: still working. "
              "orto: problem, no network.");
    // The pair is listed twice, so a second result fills the entry that was still working. The
    // next one finds both entries filled and is refused.
    EXPECT_TRUE(group.record("shop", "test", JobGroup::Result{false, "ok"}));
    EXPECT_FALSE(group.record("shop", "test", JobGroup::Result{false, "ok"}));
    EXPECT_TRUE(group.isComplete());
    EXPECT_EQ(group.summary(Language::italian), "Tutto fatto: 3 lavori. shop: fatto. shop: fatto. "
                                                "orto: problema, no network.");
}

TEST(JobGroup, DoesNotWaitForACancelledJob) {
    JobGroup group{{{"shop", "test"}, {"orto", "fix"}}};
    group.record("shop", "test", JobGroup::Result{false, "ok"});
    EXPECT_FALSE(group.record("shop", "test", {})) << "it has its result";
    // Without a result the job is no longer waited for, so the group is complete with the one
    // result it has.
    EXPECT_TRUE(group.record("orto", "fix", {}));
    EXPECT_TRUE(group.isComplete());
}
