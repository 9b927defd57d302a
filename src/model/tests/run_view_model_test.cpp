/*
 * Feeds a run with events as an agent would send them and checks what it makes of them. Each test
 * applies events in order, then reads the transcript, status, draft or permission. The fixture
 * records the signals sent on the way, so that a test can also tell how often something was
 * announced.
 */
#include "model/jobs/run_view_model.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

class RunViewModelTest : public testing::Test {
protected:
    // Connected before a test applies its first event, so no signal is missed.
    RunViewModelTest() {
        QObject::connect(&run, &RunViewModel::happened,
                         [this](const PetEvent &event) { petEvents.append(event.kind); });
        QObject::connect(&run, &RunViewModel::firstText, [this] { ++firstTexts; });
    }

    RunViewModel run{AITarget::codex, "fix it", "Orto"};
    QList<PetEventKind> petEvents;
    int firstTexts = 0;

    // The two questions have the ids "a" and "b", by which the tests tell how far the draft has
    // come.
    const PermissionRequest question{.id = "1", .questions = {{"a"}, {"b"}}};
    const PermissionRequest retry{.id = "2", .retryRule = "Bash(ls)"};
};

} // namespace

TEST_F(RunViewModelTest, ShowsTheResultOfARunThatStreamedNothing) {
    run.apply(ai::Started{"s1"});
    run.apply(ai::Finished{"Done.", {}});
    EXPECT_EQ(run.transcript().plainText(), "Done.");
    EXPECT_EQ(run.status(), RunViewModel::Status::done);
    EXPECT_EQ(run.sessionID(), "s1");
    // Text that arrives only with the end still counts as the first text, once.
    EXPECT_EQ(firstTexts, 1);
    EXPECT_EQ(petEvents, QList{PetEventKind::done});
}

TEST_F(RunViewModelTest, TellsWhyItFailedOnce) {
    run.apply(ai::TextDelta{"I hit: no network"});
    run.apply(ai::Failed{"no network"});
    // The streamed text already contains the reason, so the failure adds no second item.
    EXPECT_EQ(run.transcript().items.size(), 1);
    run.apply(ai::Failed{"no disk"});
    EXPECT_EQ(run.transcript().items.last().text, "no disk");
    EXPECT_EQ(run.status(), RunViewModel::Status::failed);
    EXPECT_EQ(firstTexts, 1);
    // Two failures were applied, but only the first is announced.
    EXPECT_EQ(petEvents, QList{PetEventKind::failed});
}

TEST_F(RunViewModelTest, EveryRequestHasItsOwnDraft) {
    run.apply(question);
    ASSERT_TRUE(run.draft());
    QuestionDraft answered = *run.draft();
    answered.answer("yes");
    run.setDraft(answered);
    PermissionRequest repeated = question;
    repeated.summary = "the same";
    // The id is still "1", so the draft stays at "b" although the summary has changed.
    run.apply(repeated);
    EXPECT_EQ(run.currentQuestion()->id, "b");

    PermissionRequest next = question;
    next.id = "3";
    // A new id starts a new draft at "a", even with the same questions.
    run.apply(next);
    EXPECT_EQ(run.currentQuestion()->id, "a");
    run.setPermission({});
    EXPECT_FALSE(run.draft());
    // Three requests were applied, but the repeated one isn't announced again.
    EXPECT_EQ(petEvents, (QList{PetEventKind::waiting, PetEventKind::waiting}));
}

TEST_F(RunViewModelTest, OnlyAnOfferToRetryOutlivesTheRun) {
    run.apply(question);
    run.apply(ai::Finished{});
    EXPECT_FALSE(run.permission());
    run.apply(retry);
    run.apply(ai::Finished{});
    EXPECT_TRUE(run.permission());
    // Finishing leaves the offer in place; a failure withdraws it.
    run.apply(ai::Failed{"x"});
    EXPECT_FALSE(run.permission());
}
