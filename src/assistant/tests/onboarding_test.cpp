/*
 * Checks when the first steps open by themselves, when a tap on the notch leads back to them and
 * what ends them; further tests cover forgotten facts and a change of language. Settings and model
 * outlive restart(), which stands for a new launch. The tests therefore change a setting, restart
 * where a launch matters, and read the page of the notch.
 */
#include "assistant/tests/local_turns_fixture.h"

#include "model/notch/notch.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/setup_state.h"
#include "model/state/voice_state.h"

using namespace vebo;

namespace {

using FirstSteps = AssistantTest;
using SettingsWishes = LocalTurnsTest;

TEST_F(FirstSteps, ComeAtEachLaunchUntilTheyAreDone) {
    Settings::shared().setOnboarded(false);
    const auto showAfterRestart = [&] {
        // Closed before the restart, so that an open notch afterwards is the work of the new
        // launch.
        model.notch().collapse();
        restart();
        return model.notch().isExpanded() && model.notch().page() == NotchPage::onboarding;
    };
    EXPECT_TRUE(showAfterRestart());
    EXPECT_TRUE(showAfterRestart());
    model.actions<SettingsActions>()->finishOnboarding();
    EXPECT_FALSE(model.notch().isExpanded());
    EXPECT_FALSE(showAfterRestart());
}

TEST_F(FirstSteps, AreFoundAgainByWhoeverHasBegunThem) {
    Settings::shared().setOnboarded(false);
    restart();
    const auto reopened = [&] {
        model.notch().collapse();
        clock.advance(1s);
        model.notch().tapNotch();
        return model.notch().page();
    };
    // No step has been set yet, so a tap leads home. Once one is set, the same tap leads back to
    // the first steps, until they are finished.
    EXPECT_EQ(reopened(), NotchPage::home);
    // 9 lies beyond the last step and is brought down to 4.
    model.actions<SettingsActions>()->setOnboardingStep(9);
    EXPECT_EQ(model.setup().onboardingStep(), 4);
    EXPECT_EQ(reopened(), NotchPage::onboarding);
    model.actions<SettingsActions>()->finishOnboarding();
    EXPECT_EQ(reopened(), NotchPage::home);
}

TEST_F(FirstSteps, EndWithTheFirstAnswer) {
    Settings::shared().setOnboarded(false);
    restart();
    model.actions<SettingsActions>()->setOnboardingStep(int(OnboardingStep::tryIt));
    model.notch().collapse();
    clock.advance(1s);
    // While tryIt is the current step, an answer finishes the first steps: the next tap leads
    // home, and the setting says so too.
    model.voice().setLastAnswer("Ulan Bator.");
    model.notch().tapNotch();
    EXPECT_EQ(model.notch().page(), NotchPage::home);
    EXPECT_TRUE(Settings::shared().onboarded());
}

TEST_F(FirstSteps, FindAModelThatWasInstalledMeanwhile) {
    ASSERT_TRUE(waitUntil([&] {
        return model.brains().brainState().state == LocalBrainStatus::State::missingModel;
    }));
    // The model turns up while Vebo is running. No restart follows, so entering the step has to
    // make it look again.
    modelServer.models = {Settings::usualBrainModel};
    model.actions<SettingsActions>()->setOnboardingStep(int(OnboardingStep::localBrain));
    EXPECT_TRUE(waitUntil([&] { return model.brains().brainReady(); }));
}

TEST_F(FirstSteps, SayThatTheMicrophoneIsMissing) {
    microphone->setPlugged(false);
    EXPECT_FALSE(assistant->isGranted(PermissionKind::microphone));
    EXPECT_TRUE(assistant->isGranted(PermissionKind::speech));
    // The permission can't be granted without a device, so the request ends in a toast. Speech is
    // judged apart and stays granted.
    assistant->grant(PermissionKind::microphone);
    EXPECT_EQ(model.notch().toast()->text, "I can't find a microphone: plug one in.");
}

TEST_F(SettingsWishes, AForgottenFactIsNotInTheNextQuestion) {
    for (const char *fact : {"the gate code is 4711", "my bicycle is green"})
        assistant->handleUtterance(QString("remember that ") + fact);
    const auto nextQuestion = [&] {
        ask("why is the sky blue", {"say Air."});
        EXPECT_TRUE(says("Air."));
        // The whole request is searched and not only its last message, since a fact may stand
        // anywhere in it.
        return QJsonDocument(modelServer.questions.last()).toJson();
    };
    // The first fact is the gate code, which was told first. The bicycle has to stay, which shows
    // that only one was forgotten.
    model.actions<SettingsActions>()->forgetFact(model.everyday().facts().first().id);
    const QByteArray question = nextQuestion();
    EXPECT_FALSE(question.contains("4711"));
    EXPECT_TRUE(question.contains("bicycle"));
    model.actions<SettingsActions>()->forgetAllFacts();
    EXPECT_FALSE(nextQuestion().contains("bicycle"));
}

// Both lines change with the setting alone, without a restart.
TEST_F(SettingsWishes, AnotherLanguageReachesTheLinesThatThePagesShow) {
    Settings::shared().setLocaleID("it-IT");
    EXPECT_TRUE(model.brains().brainStatus().endsWith("attivo"));
    EXPECT_EQ(model.voice().voiceProfileStatus(), "Da calibrare");
}

} // namespace
