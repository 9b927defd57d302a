#include "assistant/tests/local_turns_fixture.h"

using namespace vebo;

namespace {

using FirstSteps = AssistantTest;
using SettingsWishes = LocalTurnsTest;

TEST_F(FirstSteps, ComeAtEachLaunchUntilTheyAreDone) {
    Settings::shared().setOnboarded(false);
    const auto showAfterRestart = [&] {
        model.collapse();
        restart();
        return model.isExpanded() && model.page() == NotchPage::onboarding;
    };
    EXPECT_TRUE(showAfterRestart());
    EXPECT_TRUE(showAfterRestart());
    model.actions<SettingsActions>()->finishOnboarding();
    EXPECT_FALSE(model.isExpanded());
    EXPECT_FALSE(showAfterRestart());
}

TEST_F(FirstSteps, AreFoundAgainByWhoeverHasBegunThem) {
    Settings::shared().setOnboarded(false);
    restart();
    const auto reopened = [&] {
        model.collapse();
        clock.advance(1s);
        model.tapNotch();
        return model.page();
    };
    EXPECT_EQ(reopened(), NotchPage::home);
    model.actions<SettingsActions>()->setOnboardingStep(9);
    EXPECT_EQ(model.onboardingStep(), 4);
    EXPECT_EQ(reopened(), NotchPage::onboarding);
    model.actions<SettingsActions>()->finishOnboarding();
    EXPECT_EQ(reopened(), NotchPage::home);
}

TEST_F(FirstSteps, FindAModelThatWasInstalledMeanwhile) {
    ASSERT_TRUE(waitUntil(
        [&] { return model.brainState().state == LocalBrainStatus::State::missingModel; }));
    modelServer.models = {Settings::usualBrainModel};
    model.actions<SettingsActions>()->setOnboardingStep(int(OnboardingStep::localBrain));
    EXPECT_TRUE(waitUntil([&] { return model.brainReady(); }));
}

TEST_F(FirstSteps, SayThatTheMicrophoneIsMissing) {
    microphone->setPlugged(false);
    EXPECT_FALSE(assistant->isGranted(PermissionKind::microphone));
    EXPECT_TRUE(assistant->isGranted(PermissionKind::speech));
    assistant->grant(PermissionKind::microphone);
    EXPECT_EQ(model.toast()->text, "I can't find a microphone: plug one in.");
}

TEST_F(SettingsWishes, AForgottenFactIsNotInTheNextQuestion) {
    for (const char *fact : {"the gate code is 4711", "my bicycle is green"})
        assistant->handleUtterance(QString("remember that ") + fact);
    const auto nextQuestion = [&] {
        ask("why is the sky blue", {"say Air."});
        EXPECT_TRUE(says("Air."));
        return QJsonDocument(modelServer.questions.last()).toJson();
    };
    model.actions<SettingsActions>()->forgetFact(model.facts().first().id);
    const QByteArray question = nextQuestion();
    EXPECT_FALSE(question.contains("4711"));
    EXPECT_TRUE(question.contains("bicycle"));
    model.actions<SettingsActions>()->forgetAllFacts();
    EXPECT_FALSE(nextQuestion().contains("bicycle"));
}

TEST_F(SettingsWishes, AnotherLanguageReachesTheLinesThatThePagesShow) {
    Settings::shared().setLocaleID("it-IT");
    EXPECT_TRUE(model.brainStatus().endsWith("attivo"));
    EXPECT_EQ(model.voiceProfileStatus(), "Da calibrare");
}

} // namespace
