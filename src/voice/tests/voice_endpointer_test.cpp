/*
 * Feeds a VoiceEndpointer with sound levels, transcripts and key presses, and checks the actions
 * it returns. The endpointer is told the time with each piece, so the tests need neither clock nor
 * sound and can state limits to the exact piece of 20 ms. A sound first opens a wake check; the
 * name in a transcript, or the key, makes a command of it, and silence, a time limit or the key
 * ends that.
 */
#include "voice/voice_endpointer.h"

#include <gmock/gmock.h>

using namespace vebo;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Mode = VoiceEndpointer::Mode;
using Start = VoiceEndpointer::StartRecognition;
using Stop = VoiceEndpointer::StopRecognition;
using Wake = VoiceEndpointer::Wake;
using Update = VoiceEndpointer::CommandUpdate;
using Finish = VoiceEndpointer::Finish;

constexpr float quiet = 0.002F;
constexpr float loud = 0.05F;

struct VoiceEndpointerTest : testing::Test {
    VoiceEndpointer endpointer;
    // Only hear() moves it, so words and key presses come at the moment of the last piece.
    VoiceEndpointer::Time now = 1h;

    VoiceEndpointerTest() { endpointer.setWakeWordEnabled(true); }

    /// Lets it hear a level until something happens, and gives that with the time it took.
    std::pair<VoiceEndpointer::Time, VoiceEndpointer::Actions> hear(float level,
                                                                    VoiceEndpointer::Time limit) {
        constexpr auto piece = 20ms;
        // Stops at the first piece that causes an action and counts that piece in; the rest of the
        // limit is not played. Without an action the time is the limit itself.
        for (auto passed = piece; passed <= limit; passed += piece) {
            now += piece;
            if (auto actions = endpointer.audio(level, now); !actions.empty())
                return {passed, actions};
        }
        return {limit, {}};
    }
    VoiceEndpointer::Actions heard(const char *text) { return endpointer.transcript(text, now); }

    // A failed ASSERT leaves only this helper, and the test that called it goes on.
    void startWakeCheck() {
        ASSERT_THAT(hear(loud, 1s).second, ElementsAre(Start{true}));
        ASSERT_EQ(endpointer.mode(), Mode::wakeCheck);
    }
};

TEST_F(VoiceEndpointerTest, ASoundOfSomeLengthOpensAWakeCheck) {
    EXPECT_THAT(hear(loud, 100ms).second, IsEmpty());
    EXPECT_THAT(hear(quiet, 20ms).second, IsEmpty()); // starts the count again
    EXPECT_THAT(hear(loud, 100ms).second, IsEmpty());
    EXPECT_THAT(hear(loud, 20ms).second, ElementsAre(Start{true}));
}

TEST_F(VoiceEndpointerTest, OnlyTheFirstCommandInSteadyNoiseRunsToItsLimit) {
    constexpr float noise = 0.02F;
    // The first command ends 12 seconds after its start: 20 ms, 1 second and 10.98 seconds. By the
    // second the noise is known, so it counts as silence and 1.4 seconds suffice.
    for (const auto silence : {10'980ms, 1400ms}) {
        endpointer.toggleCommand(now);
        hear(0, 20ms); // a microphone's first piece
        hear(5 * noise, 1s);
        heard("next song");
        EXPECT_EQ(hear(noise, 1min).first, silence);
    }
}

TEST_F(VoiceEndpointerTest, GetsUsedToNoise) {
    constexpr float fan = 0.0055F;
    hear(fan, 10s);
    // After the fan a level of about 0.016 opens nothing, whereas after silence 0.0061 is enough.
    // The threshold thus rises with the noise and comes down again.
    EXPECT_THAT(hear(fan * 2.9F, 1s).second, IsEmpty());
    hear(0, 10s);
    EXPECT_THAT(hear(0.0061F, 1s).second, ElementsAre(Start{true}));
}

TEST_F(VoiceEndpointerTest, GivesUpWhenNobodyCallsIt) {
    startWakeCheck();
    EXPECT_THAT(heard("what a day"), IsEmpty());
    const auto [silence, stopped] = hear(quiet, 5s);
    // At 1500 ms nothing happens yet; the next piece ends the check. The same holds for the limit
    // of 8 seconds, which even steady talk can't extend.
    EXPECT_EQ(silence, 1520ms);
    EXPECT_THAT(stopped, ElementsAre(Stop()));

    startWakeCheck();
    const auto [talk, stoppedAgain] = hear(loud, 20s);
    EXPECT_EQ(talk, 8020ms);
    EXPECT_THAT(stoppedAgain, ElementsAre(Stop()));
    EXPECT_EQ(endpointer.mode(), Mode::gated);
}

TEST_F(VoiceEndpointerTest, TakesTheWordsAfterTheName) {
    startWakeCheck();
    EXPECT_THAT(heard("hey vebo"), ElementsAre(Wake{""}));
    EXPECT_THAT(heard("hey vebo open"), ElementsAre(Update{"open"}));
    EXPECT_THAT(heard("hey vebo open"), IsEmpty());
    // The recogniser may change its mind about the name. The command stays open then, with the
    // whole text, until the name is back.
    EXPECT_THAT(heard("hey people open it"), ElementsAre(Update{"hey people open it"}));
    EXPECT_THAT(heard("hey vebo open the door"), ElementsAre(Update{"open the door"}));
    const auto [time, actions] = hear(quiet, 5s);
    EXPECT_EQ(time, 1400ms);
    EXPECT_THAT(actions, ElementsAre(Finish{"open the door"}));
    EXPECT_EQ(endpointer.mode(), Mode::gated);
}

TEST_F(VoiceEndpointerTest, ACommandGoesOnWhileTheUserStillTalks) {
    endpointer.toggleCommand(now);
    heard("open it");
    EXPECT_THAT(hear(quiet, 1180ms).second, IsEmpty());
    EXPECT_THAT(hear(0.006F, 20ms).second, IsEmpty()); // softly
    const auto [time, actions] = hear(quiet, 5s);
    // The soft piece comes 1200 ms into the silence and puts off the end from 1400 ms to 1700 ms.
    EXPECT_EQ(time, 500ms);
    EXPECT_THAT(actions, ElementsAre(Finish{"open it"}));
}

TEST_F(VoiceEndpointerTest, ACommandEndsInAnyCase) {
    struct Case {
        bool longForm;
        const char *text;
        float level;
        VoiceEndpointer::Time expected;
    };
    // Without words a command ends after 6 seconds, loud or not. With words, steady sound is cut
    // off at 12 seconds, or 90 in the long form, which also waits 2.6 seconds in silence instead
    // of 1.4.
    for (const auto &[longForm, text, level, expected] :
         {Case{false, "", quiet, 6s}, Case{true, "", loud, 6s}, Case{false, "so", loud, 12s},
          Case{true, "so", loud, 90s}, Case{true, "so", quiet, 2600ms}}) {
        endpointer = {};
        endpointer.longForm = longForm;
        EXPECT_THAT(endpointer.toggleCommand(now), ElementsAre(Start{false}));
        heard(text);
        const auto [time, actions] = hear(level, 100s);
        EXPECT_EQ(time, expected) << text << longForm;
        EXPECT_THAT(actions, ElementsAre(Finish{text}));
    }
}

TEST_F(VoiceEndpointerTest, ABreathIsNoCommand) {
    endpointer.isMeant = [](const QString &word) { return word == "stop"; };
    struct Case {
        const char *heard, *command, *dictated;
    };
    // "huh" and "the" are dropped in any case, "but" only outside dictation, and "stop" stays
    // because isMeant knows it. Such words are also cut from the ends of a longer text, yet "the
    // end" keeps its first word.
    for (const auto &[text, command, dictated] :
         {Case{"huh", "", ""}, Case{"the", "", ""}, Case{"but", "", "but"},
          Case{"right", "", "right"}, Case{"oh my", "", "oh my"}, Case{"stop", "stop", "stop"},
          Case{"hello", "hello", "hello"},
          Case{"uh what time is it the hm", "what time is it", "what time is it"},
          Case{"the end", "the end", "the end"}}) {
        for (const bool isDictation : {false, true}) {
            endpointer.isDictation = isDictation;
            endpointer.toggleCommand(now);
            heard(text);
            EXPECT_THAT(endpointer.toggleCommand(now),
                        ElementsAre(Finish{isDictation ? dictated : command}))
                << text;
        }
    }
}

TEST_F(VoiceEndpointerTest, ItListensOnAfterABreath) {
    endpointer.isMeant = [](const QString &) { return false; };
    endpointer.toggleCommand(now);
    hear(quiet, 5800ms);
    heard("what"); // is how a sentence begins, too
    // By now 6.8 seconds have passed, more than the 6 after which a command without words ends.
    EXPECT_THAT(hear(quiet, 1s).second, IsEmpty());
    EXPECT_THAT(heard("what time"), ElementsAre(Update{"what time"}));
}

TEST_F(VoiceEndpointerTest, TheKeyStartsAndEndsACommand) {
    startWakeCheck();
    // The order matters: the running recognition stops before the new one starts.
    EXPECT_THAT(endpointer.toggleCommand(now), ElementsAre(Stop(), Start{false}));
    // Whoever presses it may still call Vebo, but doesn't have to.
    EXPECT_THAT(heard("hey vebo say vebo"), ElementsAre(Update{"say vebo"}));
    EXPECT_THAT(endpointer.toggleCommand(now), ElementsAre(Finish{"say vebo"}));
    EXPECT_THAT(endpointer.cancel(), IsEmpty());
    endpointer.toggleCommand(now);
    EXPECT_THAT(endpointer.cancel(), ElementsAre(Stop()));
}

TEST_F(VoiceEndpointerTest, IsDeafWhenItShouldBe) {
    using Flag = VoiceEndpointer::Actions (VoiceEndpointer::*)(bool);
    struct Case {
        const char *name;
        Flag set;
        // The value that makes it deaf, which is false for the wake word. The opposite value
        // undoes it, so each round leaves the endpointer gated for the next.
        bool deaf;
        Mode mode; ///< then
    };
    for (const auto &[name, set, deaf, mode] :
         {Case{"muted", &VoiceEndpointer::setMuted, true, Mode::gated},
          Case{"call", &VoiceEndpointer::setCallPaused, true, Mode::gated},
          Case{"away", &VoiceEndpointer::setSuspended, true, Mode::off},
          Case{"wake word off", &VoiceEndpointer::setWakeWordEnabled, false, Mode::off}}) {
        SCOPED_TRACE(name);
        startWakeCheck();
        EXPECT_THAT((endpointer.*set)(deaf), ElementsAre(Stop()));
        EXPECT_EQ(endpointer.mode(), mode);
        EXPECT_THAT(hear(loud, 1s).second, IsEmpty());

        // A command is taken all the same, and not ended by it.
        endpointer.toggleCommand(now);
        EXPECT_THAT((endpointer.*set)(!deaf), IsEmpty());
        EXPECT_THAT((endpointer.*set)(deaf), IsEmpty());
        EXPECT_EQ(hear(loud, 10s).first, 6s);
        EXPECT_EQ(endpointer.mode(), mode);

        EXPECT_THAT((endpointer.*set)(!deaf), IsEmpty());
        EXPECT_EQ(endpointer.mode(), Mode::gated);
    }
}

} // namespace
