/*
 * Plays guided walkthroughs against a scripted brain and a clock moved by hand. Each test starts
 * one with a goal, answers the brain's question with step(), and goes on with next() or another
 * follow-up. What counts is what was spoken, which marks are on the screen and whether the guide
 * is still busy. Time passes only when a test advances the clock, so the order of replies and
 * advances decides what the guide has seen.
 */
#include "screen/tests/guide_fixture.h"

namespace vebo {
namespace {

using testing::ElementsAre;

struct WalkthroughTest : GuideTest {
    void step(const QString &text) {
        reply(text);
        clock.advance(1s);
    }
    void next() {
        EXPECT_TRUE(guide.handleFollowUp("next"));
        clock.advance(900ms);
    }
};

TEST_F(WalkthroughTest, LeavesAMarkForEachStep) {
    guide.walkthrough("page setup for a pdf");
    step(R"(Press it. {"point_2d": [1, 1]})");
    next();
    step(R"({"id": <Bold>})");
    // "Again" asks for the same step anew: the number stays 2, the new mark takes the place of the
    // one on Bold, and the request lists step 1 alone as done.
    EXPECT_TRUE(guide.handleFollowUp("again"));
    step(R"(Open File. {"id": <PDF…>})");
    EXPECT_TRUE(brain.asked.last().request.contains("(the user did them):\n1. Press it.\nWhat is"));
    EXPECT_FALSE(screen.isMenuOpen);
    next();
    step("DONE! You're there");
    EXPECT_THAT(io.spoken, ElementsAre("Step 1: Press it.", "Step 2: Click here.",
                                       "Step 2: Open File.", "You're there"));
    EXPECT_THAT(marks(),
                ElementsAre("1 click Page Setup 500,900", "2 click File ▸ Export ▸ PDF… 20,990"));
    // Once the goal is reached, "stop" is no longer taken as a follow-up.
    EXPECT_FALSE(guide.isBusy() || guide.handleFollowUp("stop"));
    clock.advance(5s);
    EXPECT_FALSE(orb.isSeen());
}

TEST_F(WalkthroughTest, PointsAtNothingInAWindowThatCoversItsStep) {
    guide.walkthrough("page setup for a pdf");
    step(R"(Press it. {"point_2d": [1, 1]})");
    clock.advance(1s);
    const QStringList mark = marks();
    ASSERT_EQ(mark.size(), 1);
    const int shown = orb.marks().first().id;
    // The window goes in front of the others and fills the display, so it covers the control that
    // the mark points at.
    desktop.openWindows.prepend({.id = 2, .classes = {"bank"}, .frame = display});
    clock.advance(1s);
    EXPECT_EQ(marks(), QStringList());
    desktop.openWindows.removeFirst();
    clock.advance(1s);
    EXPECT_EQ(marks(), mark);
    EXPECT_GT(orb.marks().first().id, shown) << "or no view would show it again";
}

TEST_F(WalkthroughTest, EndsOnlyWhenTheModelSaysSo) {
    // DONE ends the walk at the start of an answer in either case, or at its end with no point.
    // With a point it is the name of something to click, and "DONEZO" is another word.
    const std::pair<const char *, const char *> cases[] = {
        {"DONE.", "Done, goal reached."},
        {"done, you made it", "done, you made it"},
        {R"(All set: DONE {"point_2d": null})", "All set"},
        {R"(Click Done. {"point_2d": [1, 1], "label": "Done"})", "Step 1: Click Done."},
        {R"(Click DONE. {"point_2d": [1, 1]})", "Step 1: Click DONE."},
        {"DONEZO", "Step 1: DONEZO"},
    };
    for (const auto &[written, said] : cases) {
        guide.walkthrough("finish");
        step(written);
        EXPECT_EQ(io.spoken.last(), said);
        EXPECT_EQ(guide.isWalking(), io.spoken.last().startsWith("Step")) << written;
    }
}

TEST_F(WalkthroughTest, NextWhileAStepIsPreparedGivesOneStep) {
    guide.walkthrough("finish");
    // The question must be out before "next" comes, or the first reply below would not be the
    // answer to an outdated one.
    ASSERT_TRUE(waitUntil([&] { return brain.isAsked; }));
    guide.handleFollowUp("next");
    // Answers the question that "next" has replaced, so it is dropped and the count stays at 1.
    step("Too late.");
    step("In time.");
    EXPECT_THAT(io.spoken, ElementsAre("Step 1: In time."));
}

TEST_F(WalkthroughTest, StopsAfterFifteenSteps) {
    guide.walkthrough("finish");
    // The last "next" comes after step 15 and brings the closing sentence instead of a sixteenth
    // step.
    for (int count = 0; count < 15; ++count) {
        step("Go on.");
        next();
    }
    EXPECT_EQ(io.spoken.last(), "That's 15 steps: I'll stop here.");
    EXPECT_FALSE(guide.isBusy());
}

TEST_F(WalkthroughTest, AStopBetweenTwoStepsIsTheEnd) {
    guide.walkthrough("finish");
    step(R"({"id": <Bold>})");
    guide.handleFollowUp("next");
    // The clock doesn't move between the two follow-ups, so the stop arrives before the next step
    // is begun. The two seconds after it would bring that step to light.
    guide.handleFollowUp("stop");
    clock.advance(2s);
    EXPECT_EQ(io.spoken.last(), "Okay, stopping.");
    EXPECT_FALSE(orb.isSeen() || guide.isBusy());
}

} // namespace
} // namespace vebo
