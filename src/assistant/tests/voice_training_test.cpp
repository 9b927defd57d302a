#include "assistant/voice/voice_training.h"

#include <gtest/gtest.h>

#include "model/app_model.h"
#include "model/settings.h"
#include "model/state/voice_state.h"
#include "platform/fake/fake_microphone.h"
#include "platform/fake/scripted_recognizer.h"
#include "platform/fake/silent_voice.h"
#include "testing/manual_clock.h"
#include "voice/speaker.h"
#include "voice/voice_controller.h"

using namespace vebo;

TEST(VoiceTraining, LearnsNobodyElsesVoiceOnceItKnowsTheUsers) {
    Settings::shared().setLocaleID("en-US");
    ManualClock clock;
    AppModel model(clock);
    Speaker speaker(clock, std::make_unique<SilentVoice>());
    VoiceController voice(clock, std::make_unique<FakeMicrophone>(),
                          std::make_unique<ScriptedRecognizer>());
    VoiceTraining training(clock, model, speaker, voice, std::make_unique<FakeMicrophone>());
    training.forget();
    const auto samplesAfter = [&](double sound) {
        training.learn(VoiceSample(13, sound));
        return model.voice().voiceProfileStatus();
    };
    for (const double user : {1.0, 1.2, 0.8})
        samplesAfter(user);
    EXPECT_EQ(samplesAfter(9), "Ready · 3 samples");
    EXPECT_EQ(samplesAfter(1.1), "Ready · 4 samples");
    training.forget();
}
