/*
 * Checks on recorded speech that the features of a voice tell speakers apart, and that sound
 * without a clear voice gives none. Samples from VoiceFeatures::of() go into a VoiceProfile, which
 * then measures how far another sample is from those it learned. The last test needs no
 * recordings, as it builds its samples by hand.
 */
#include "voice/voice_features.h"

#include <gtest/gtest.h>

#include "model/values/voice_verdict.h"
#include "platform/audio_file.h"
#include "testing/speech_recording.h"

using namespace vebo;

namespace {

// Takes the voice first, whereas speechRecording() takes the text first. An unreadable recording
// throws here.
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
        // Measures with the fourth sentence, which the profile hasn't learned, so that the same
        // words can't explain a small distance.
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
    EXPECT_FALSE(VoiceFeatures::of({sound.first(audioRate / 3)}));
    EXPECT_FALSE(VoiceFeatures::of({AudioBuffer(audioRate, 0)}));

    AudioBuffer soft = sound;
    AudioBuffer whisper = sound; // has its loudness, but no pitch
    for (float &sample : soft)
        sample /= 100;
    unsigned random = 1;
    // The multiplication wraps around, and the cast makes half of the numbers negative, which
    // gives factors from -1 up to 1. The fixed seed makes each run the same.
    for (float &sample : whisper)
        sample *= float(int(random = random * 1664525 + 1013904223)) / float(1U << 31);
    EXPECT_FALSE(VoiceFeatures::of({soft}));
    EXPECT_FALSE(VoiceFeatures::of({whisper}));
}

TEST(VoiceProfile, KnowsTheUsersSingleWordsAfterThreeSentences) {
    const QStringList commands{"codex add a test to shop", "commit and push shop",
                               "how are they doing"};
    for (const QString own : {"rms", "slt", "awb"}) {
        VoiceProfile profile;
        for (const QString &command : commands)
            profile.learn(*VoiceFeatures::of({speech(own, command)}));
        for (const QString other : {"rms", "slt", "awb"}) {
            const auto verdict =
                voiceVerdict(profile.distance(*VoiceFeatures::of({speech(other, "confirm")})));
            // Only the wrong verdict fails: "other" for the user's own voice, or "you" for
            // somebody else's.
            EXPECT_NE(verdict, other == own ? VoiceVerdict::other : VoiceVerdict::you)
                << own.toStdString() << other.toStdString();
        }
    }
}

TEST(VoiceProfile, KeepsTheNewestSamples) {
    VoiceProfile profile;
    const VoiceSample sample(13, 1);
    for (int i = 0; i < 2; ++i)
        profile.learn(sample);
    // Has 12 values instead of 13, so it doesn't count towards the three samples that a distance
    // needs. The next one of 13 does.
    profile.learn(VoiceSample(12, 1)); // of another kind
    EXPECT_EQ(profile.distance(sample), std::nullopt);
    profile.learn(sample);
    EXPECT_EQ(profile.distance(VoiceSample()), std::nullopt);
    EXPECT_EQ(profile.distance(sample), 0);

    VoiceProfile read;
    EXPECT_TRUE(readJson(toJson(profile), read));
    EXPECT_EQ(read, profile);
    EXPECT_FALSE(readJson(QJsonObject(), read));
    // With these 40 the profile is over its limit, so all earlier samples are dropped and the one
    // of zeros comes first.
    for (int i = 0; i < 40; ++i)
        profile.learn(VoiceSample(13, i));
    EXPECT_EQ(profile.samples.size(), 40);
    EXPECT_EQ(profile.samples.first(), VoiceSample(13, 0));
}

} // namespace
