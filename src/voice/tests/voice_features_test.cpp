#include "voice/voice_features.h"

#include <gtest/gtest.h>

#include "platform/audio_file.h"
#include "testing/speech_recording.h"

using namespace vebo;

namespace {

AudioBuffer speech(const QString &voice, const QString &text) {
    return readAudioFile(speechRecording(text, voice)).value();
}

TEST(VoiceFeatures, TellVoicesApart) {
    const QStringList sentences{"the weather is nice today and we should go to the park",
                                "please send me the report before the meeting",
                                "how many days is it until christmas",
                                "i think that we can talk about it later"};
    const QStringList voices{"rms", "slt", "awb"};
    for (const QString &own : voices) {
        VoiceProfile profile;
        for (const QString &sentence : sentences.first(3)) {
            const auto sample = VoiceFeatures::of({speech(own, sentence)});
            ASSERT_TRUE(sample);
            ASSERT_EQ(sample->size(), 13);
            profile.learn(*sample);
        }
        const auto distance = [&](const QString &voice) {
            return profile.distance(*VoiceFeatures::of({speech(voice, sentences.last())})).value();
        };
        for (const QString &other : voices)
            if (other != own)
                EXPECT_GT(distance(other), distance(own) * 1.5) << own.toStdString();
    }
}

TEST(VoiceFeatures, NeedAVoice) {
    const AudioBuffer sound = speech("rms", "the weather is nice");
    EXPECT_TRUE(VoiceFeatures::of({sound}));
    EXPECT_FALSE(VoiceFeatures::of({}));
    EXPECT_FALSE(VoiceFeatures::of({sound.first(audioRate / 2)}));
    EXPECT_FALSE(VoiceFeatures::of({AudioBuffer(audioRate, 0)}));

    AudioBuffer soft = sound;
    AudioBuffer whisper = sound; // has its loudness, but no pitch
    for (float &sample : soft)
        sample /= 100;
    unsigned random = 1;
    for (float &sample : whisper)
        sample *= float(int(random = random * 1664525 + 1013904223)) / float(1U << 31);
    EXPECT_FALSE(VoiceFeatures::of({soft}));
    EXPECT_FALSE(VoiceFeatures::of({whisper}));
}

TEST(VoiceProfile, MeasuresInDeviations) {
    VoiceProfile profile;
    profile.learn({1, 10});
    profile.learn({});
    profile.learn({1, 10, 5}); // of another kind
    profile.learn({1, 14});
    EXPECT_EQ(profile.distance({1, 12}), std::nullopt);
    profile.learn({1, 12});
    EXPECT_EQ(profile.distance({1}), std::nullopt);
    EXPECT_EQ(profile.distance({1, 12}), 0);
    EXPECT_NEAR(profile.distance({3, 12}).value(), 2 / std::sqrt(2), 1e-9); // at least 1 each
    EXPECT_NEAR(profile.distance({1, 12 + std::sqrt(8.0 / 3)}).value(), 1 / std::sqrt(2), 1e-9);

    EXPECT_EQ(VoiceProfile::fromJson(profile.toJson()), profile);
    EXPECT_EQ(VoiceProfile::fromJson(QJsonDocument::fromJson("{}")), std::nullopt);
    for (int i = 0; i < 40; ++i)
        profile.learn({double(i), 0});
    EXPECT_EQ(profile.samples.size(), 40);
    EXPECT_EQ(profile.samples.first(), VoiceSample({0, 0}));
}

} // namespace
