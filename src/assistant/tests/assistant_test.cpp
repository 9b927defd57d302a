#include <gtest/gtest.h>

#include "assistant/assistant.h"
#include "model/settings.h"
#include "platform/fake/fake_audio_use.h"
#include "platform/fake/fake_desktop.h"
#include "platform/fake/fake_microphone.h"
#include "platform/fake/fake_presence.h"
#include "platform/fake/scripted_recognizer.h"
#include "platform/fake/silent_voice.h"
#include "testing/manual_clock.h"

using namespace vebo;

namespace {

/// The whole assistant, with a desktop, a voice and a microphone that the test plays.
struct AssistantTest : testing::Test {
    ManualClock clock;
    AppModel model{clock};
    PetSignals pet;
    FakeDesktop desktop;
    SilentVoice *voice = new SilentVoice;
    FakeMicrophone *microphone = new FakeMicrophone;
    ScriptedRecognizer *recognizer = new ScriptedRecognizer;
    std::optional<Assistant> assistant;

    AssistantTest() {
        Settings::shared().setLocaleID("en-US");
        Settings::shared().setSpokenReplies(SpokenReplies::all);
        assistant.emplace(clock, model, pet,
                          Outside{.desktop = std::move(static_cast<Desktop &>(desktop)),
                                  .speech = std::unique_ptr<SpeechVoice>(voice),
                                  .microphone = std::unique_ptr<AudioCapture>(microphone),
                                  .recognizer = std::unique_ptr<SpeechRecognizer>(recognizer),
                                  .audioUse = std::make_unique<FakeAudioUse>(),
                                  .presence = std::make_unique<FakePresence>(),
                                  .keys = std::make_unique<KeyWatch>()});
    }

    /// What Vebo says to it.
    QString said(const QString &request) {
        voice->asked.clear();
        assistant->handleUtterance(request);
        return voice->asked.empty() ? QString() : voice->asked.back().text;
    }
};

TEST_F(AssistantTest, AnswersAtOnce) {
    EXPECT_EQ(said("set a timer for one minute"), "Timer set for 1 minute.");
    EXPECT_EQ(model.timers().size(), 1);
}

} // namespace
