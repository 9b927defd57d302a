#include "answers/listening/stealth_channel.h"

#include <gmock/gmock.h>

#include "platform/fake/scripted_recognizer.h"
#include "testing/manual_clock.h"

using namespace vebo;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr float loud = 0.1F;

struct StealthChannelTest : testing::Test {
    ManualClock clock;
    ScriptedRecognizer &italian = *new ScriptedRecognizer;
    ScriptedRecognizer &english = *new ScriptedRecognizer;
    SpeechSession first{clock, std::unique_ptr<SpeechRecognizer>(&italian)};
    SpeechSession second{clock, std::unique_ptr<SpeechRecognizer>(&english)};
    std::vector<std::string> heard;
    std::optional<StealthChannel> channel;

    /// The language is settled, unless a test is about that.
    explicit StealthChannelTest(bool isSettled = true) {
        first.request.localeID = "it-IT";
        second.request.localeID = "en-US";
        channel.emplace(clock, StealthBand::Source::call, first, second,
                        [this](const StealthHeard &line) {
                            heard.push_back((line.localeID.left(3) + line.text).toStdString());
                        });
        if (!isSettled)
            return;
        settle("questa è la mia casa", "questa lamia cars uh");
        heard.clear();
        english.heard.clear();
    }

    void hear(float level, milliseconds duration) {
        for (; duration > 0ms; duration -= 20ms) {
            clock.advance(20ms);
            channel->feed(AudioBuffer(audioRate / 50, level));
        }
    }
    void utterance(milliseconds duration = 1s, float level = loud) {
        hear(level, duration);
        hear(0, 1s);
    }
    void settle(const QString &inItalian, const QString &inEnglish) {
        utterance();
        finish(italian, inItalian, 0.9);
        finish(english, inEnglish, 0.9);
    }
    void finish(ScriptedRecognizer &recognizer, const QString &text, double confidence) {
        EXPECT_TRUE(recognizer.hasEnded);
        recognizer.finish(text, confidence);
        clock.advance(0ms);
    }
};

TEST_F(StealthChannelTest, AnUtteranceBeginsWithSoundAndEndsWithASecondOfSilence) {
    hear(loud, 120ms);
    hear(0.0059F, 2s);
    EXPECT_FALSE(italian.isRunning());
    hear(loud, 140ms);
    EXPECT_EQ(italian.heard.size(), audioRate * 12 / 10); // with what came before
    hear(0, 500ms);
    italian.understand("ciao"); // somebody is still speaking, softly
    hear(0, 980ms);
    EXPECT_FALSE(italian.hasEnded);
    clock.advance(250ms); // no more sound comes
    EXPECT_TRUE(italian.hasEnded);
}

TEST_F(StealthChannelTest, SentencesAreToldEarlyAndOnceHoweverTheyAreCutInTheEnd) {
    hear(loud, 1s);
    italian.understand("Costa 3.5. Allora. Che cos'è");
    EXPECT_THAT(heard, ElementsAre("it-Costa 3.5.", "it-Allora."));
    utterance();
    finish(italian, "Costa 3.5, allora, che cos'è la mitosi?", 0.6);
    EXPECT_THAT(heard, ElementsAre("it-Costa 3.5.", "it-Allora.", "it-che cos'è la mitosi?"));
    EXPECT_THAT(english.heard, IsEmpty());
}

TEST_F(StealthChannelTest, TheOtherLanguageWinsWhenItIsClearlySurer) {
    for (const double confidence : {0.64, 0.66}) {
        utterance();
        finish(italian, "vota", 0.5);
        EXPECT_EQ(english.heard, italian.heard);
        finish(english, "word", confidence);
    }
    utterance();
    finish(english, "why", 0.9);
    EXPECT_THAT(heard, ElementsAre("it-vota", "en-word", "en-why"));
}

struct UnsettledChannelTest : StealthChannelTest {
    UnsettledChannelTest()
        : StealthChannelTest(false) {}
};

TEST_F(UnsettledChannelTest, BothLanguagesHearUntilOneOfThemFits) {
    hear(loud, 1s);
    italian.understand("Uno. Due"); // perhaps it is neither
    EXPECT_EQ(english.heard, italian.heard);
    settle("vota", "word");
    settle("vota e scappa lo frans", "what is the capital of france"); // both are quite sure
    EXPECT_THAT(heard, ElementsAre("it-vota", "en-what is the capital of france"));
    italian.heard.clear();
    utterance();
    finish(english, "and what about the others", 0.9);
    EXPECT_THAT(italian.heard, IsEmpty());
}

TEST_F(StealthChannelTest, AShortSentenceAfterALongOneIsNotLost) {
    utterance(8s);
    finish(italian, "una frase lunga", 0.5);
    utterance(400ms, 2 * loud); // and is over while English still thinks about the first
    hear(0, 500ms);
    finish(english, "oh no", 0.3);
    EXPECT_EQ(italian.heard.count(2 * loud), audioRate * 4 / 10);
    finish(italian, "perché no", 0.9);
    EXPECT_THAT(heard, ElementsAre("it-una frase lunga", "it-perché no"));
}

TEST_F(StealthChannelTest, GetsUsedToSteadyNoise) {
    constexpr float noise = 0.02F;
    hear(noise, 30200ms);
    finish(italian, "mah", 0.9);
    hear(noise, 5s);
    EXPECT_FALSE(italian.isRunning());
    hear(loud, 1s);
    hear(noise, 1s);
    EXPECT_TRUE(italian.isRunning() && italian.hasEnded);
}

} // namespace
