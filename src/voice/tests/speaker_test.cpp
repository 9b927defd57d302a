/*
 * Checks the queue of Speaker: which lines are spoken, in which order, and what becomes of those
 * that aren't. Lines go in through say(), a fake voice holds the current one until the test ends
 * it, and signals and callbacks are written to one list, so their order can be compared. Settings
 * are shared by the whole process, so the fixture sets the language and the wanted replies anew
 * for each test. Pauses and holds depend on a hand-driven clock.
 */
#include "voice/speaker.h"

#include <gmock/gmock.h>

#include "model/settings.h"
#include "platform/fake/silent_voice.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Its program may take its time.
struct SlowVoice : SilentVoice {
    // When false, the speaker's callback is replaced by an empty one, so it never learns that the
    // line has begun to sound.
    bool hasSound = true;

    Task<Result<>> speak(SpeechRequest request, std::function<void()> started) override {
        return SilentVoice::speak(std::move(request), hasSound ? std::move(started) : [] {});
    }
};

struct SpeakerTest : testing::Test {
    SpeakerTest() {
        Settings::shared().setLocaleID("en-US");
        Settings::shared().setSpokenReplies(SpokenReplies::all);
        QObject::connect(&speaker, &Speaker::isSpeakingChanged,
                         [this] { log(speaker.isSpeaking() ? "speaks" : "silent"); });
        QObject::connect(&speaker, &Speaker::captionChanged, [this] {
            // The caption is also cleared through this signal, and that isn't logged.
            if (speaker.caption())
                log(*speaker.caption());
        });
        QObject::connect(&speaker, &Speaker::unheard,
                         [this](const QString &line, SpeechKind, const QString &reason) {
                             log((reason.isEmpty() ? "unheard " : "unheard with a reason ") + line);
                         });
    }

    void log(const QString &event) { events += event; }
    void say(const QString &text, SpeechKind kind = SpeechKind::answer) {
        speaker.say(text, kind, [this, text] { log("said " + text.trimmed()); });
    }
    /// The current line has been heard, or couldn't be.
    void endLine(const Result<> &result = {}) {
        voice.endLine(result);
        // Lets waiting events run, so that the speaker has moved on to the next line before the
        // test looks.
        QCoreApplication::processEvents();
    }
    QStringList takeEvents() { return std::exchange(events, {}); }

    ManualClock clock;
    // The speaker owns the voice; the reference lets a test end lines and see what was asked for.
    SlowVoice &voice = *new SlowVoice;
    Speaker speaker{clock, std::unique_ptr<SpeechVoice>(&voice)};
    QStringList events;
};

TEST_F(SpeakerTest, SaysOneLineAfterTheOther) {
    say(" one\n");
    say("two");
    say("  ");
    // The blank line isn't queued: its callback runs at once, ahead of the two lines before it.
    EXPECT_THAT(takeEvents(), ElementsAre("one", "speaks", "said "));
    endLine();
    EXPECT_THAT(takeEvents(), ElementsAre("said one", "two"));
    EXPECT_FALSE(speaker.isIdle());
    endLine();
    // “silent” comes after the last line alone, not in the gap between two.
    EXPECT_THAT(takeEvents(), ElementsAre("said two", "silent"));
    EXPECT_TRUE(speaker.isIdle());
}

TEST_F(SpeakerTest, SpeaksTheKindsThatTheUserWants) {
    struct Case {
        SpokenReplies wanted;
        SpeechKind kind;
        bool isSpoken;
    };
    using enum SpeechKind;
    for (const auto &[wanted, kind, isSpoken] : {
             Case{SpokenReplies::all, localConfirmation, true},
             Case{SpokenReplies::ai, localConfirmation, false},
             Case{SpokenReplies::ai, routing, true},
             Case{SpokenReplies::off, answer, false},
         }) {
        Settings::shared().setSpokenReplies(wanted);
        say("a", kind);
        EXPECT_EQ(speaker.isSpeaking(), isSpoken);
        // A line that isn't wanted counts as done immediately, so whoever waits for its end isn't
        // left waiting. A spoken one is still going on here.
        EXPECT_EQ(events.contains("said a"), !isSpoken);
        speaker.stop();
        events.clear();
    }
}

TEST_F(SpeakerTest, AsksForTheVoiceAndSpeedOfTheSettings) {
    Settings::shared().setVoiceName("Alicia");
    Settings::shared().setSpeechRate(190.9);
    say("-5 °C");
    // The rate loses its fraction, 190.9 to 190, and the text is passed on as it was written, with
    // its leading minus.
    EXPECT_THAT(voice.asked, ElementsAre(SpeechRequest{"-5 °C", "Alicia", "en-US", 190}));
}

TEST_F(SpeakerTest, StopSilencesAllLinesAtOnce) {
    say("one");
    say("two");
    takeEvents();
    speaker.stop();
    EXPECT_FALSE(voice.isSpeaking);
    // The voice may report an end after the stop. It must neither start “two” nor run the callback
    // of “one”.
    endLine();
    EXPECT_THAT(takeEvents(), ElementsAre("silent"));
    say("three");
    EXPECT_THAT(takeEvents(), ElementsAre("three", "speaks"));
}

TEST_F(SpeakerTest, SwitchedOffItFallsSilentAtOnceAndLeavesItsLinesToBeRead) {
    say("one");
    say("two");
    takeEvents();
    Settings::shared().setSpokenReplies(SpokenReplies::off);
    // For each line “unheard” comes before “said”, and the empty reason tells that nothing went
    // wrong. No time has to pass for this.
    EXPECT_THAT(takeEvents(),
                ElementsAre("silent", "unheard one", "said one", "unheard two", "said two"));
    EXPECT_TRUE(speaker.isIdle());
}

TEST_F(SpeakerTest, WhoCutsInEndsOneAnswerAndAllElseIsStillTold) {
    const auto heard = [&] {
        QStringList lines;
        // Time must pass first, because after an interruption the next line doesn't start at once.
        // Then lines are ended one by one until the voice has nothing more to say.
        for (clock.advance(300ms); voice.isSpeaking; endLine())
            lines += voice.asked.back().text;
        return lines;
    };
    // Lines with the same number are sentences of one answer, and an interruption ends them
    // together.
    const auto tell = [&](const QString &text, int answer) {
        speaker.say(text, SpeechKind::answer, {}, {}, answer);
    };
    say("the tests pass", SpeechKind::jobResult);
    tell("one", 7);
    tell("two", 7);
    tell("other", 8);
    // A status goes ahead of the waiting answers, but doesn't cut off the line being spoken.
    say("time's up", SpeechKind::status);
    endLine();
    EXPECT_EQ(speaker.caption(), "time's up") << "that can't wait";
    say("news", SpeechKind::jobResult);
    endLine();
    EXPECT_EQ(speaker.caption(), "one");
    EXPECT_TRUE(speaker.interrupt());
    EXPECT_FALSE(voice.isSpeaking);
    // Belongs to the interrupted answer 7, so it is dropped even though it arrives later. “other”
    // is of answer 8 and stays.
    tell("three", 7);
    EXPECT_THAT(heard(), ElementsAre("other", "news"));

    tell("one", 9);
    endLine();
    // Nothing is being spoken or waiting, hence false, but answer 9 is marked as ended all the
    // same and its next sentence is dropped.
    EXPECT_FALSE(speaker.interrupt()) << "the next sentence isn't written yet";
    tell("two", 9);
    EXPECT_THAT(heard(), IsEmpty());

    tell("one", 11);
    tell("two", 11);
    speaker.holdWhile = [](SpeechKind) { return true; };
    // “one” ends and “two” is held back, so the voice is silent while the answer isn't over.
    endLine();
    EXPECT_TRUE(speaker.interrupt()) << "between two sentences";
    speaker.holdWhile = [](SpeechKind) { return false; };
    EXPECT_THAT(heard(), IsEmpty());

    voice.hasSound = false;
    tell("one", 12);
    say("late news", SpeechKind::jobResult);
    EXPECT_TRUE(speaker.interrupt()) << "before its first sound";
    voice.hasSound = true;
    EXPECT_THAT(heard(), ElementsAre("late news"));

    tell("one", 10);
    say("more news", SpeechKind::jobResult);
    // A stop drops the answer but keeps the job result, which comes after a longer pause: not yet
    // after 5 s, but soon after 6 s.
    speaker.stop();
    clock.advance(5s);
    EXPECT_FALSE(voice.isSpeaking) << "the user wants quiet";
    clock.advance(1s);
    EXPECT_THAT(heard(), ElementsAre("more news"));
}

TEST_F(SpeakerTest, WaitsWhileTheUserTalks) {
    bool userTalks = true;
    speaker.holdWhile = [&](SpeechKind) { return userTalks; };
    say("one");
    clock.advance(1s);
    EXPECT_THAT(voice.asked, IsEmpty());
    // The hold is asked about again from time to time, and 300 ms are enough to notice that it has
    // ended.
    userTalks = false;
    clock.advance(300ms);
    EXPECT_TRUE(voice.isSpeaking);

    userTalks = true;
    say("two");
    // “one” had begun before the user talked and is spoken to its end; the hold applies to the
    // line after it.
    endLine();
    EXPECT_FALSE(speaker.isSpeaking());
    EXPECT_FALSE(speaker.caption());
    clock.advance(9s);
    EXPECT_FALSE(voice.isSpeaking);
    clock.advance(2s);
    EXPECT_TRUE(voice.isSpeaking) << "after 10 seconds it speaks all the same";
}

TEST_F(SpeakerTest, TellsOnceWhyItCannotSpeak) {
    const Result<> missing = failure(Error::Code::notFound, "");
    for (const char *line : {"one", "two", "three", "four"})
        say(line);
    takeEvents();
    endLine(missing);
    endLine(missing);
    // A row of failures gives its reason with the first line, and the second is told without one.
    EXPECT_THAT(takeEvents(), ElementsAre("unheard with a reason one", "said one", "two",
                                          "unheard two", "said two", "three"));
    // A line that is heard ends the row, so the failure after it gives its reason again.
    endLine();
    endLine(missing);
    EXPECT_THAT(takeEvents(), ElementsAre("said three", "four", "unheard with a reason four",
                                          "said four", "silent"));
}

TEST_F(SpeakerTest, WhoHearsOfTheEndMaySayMore) {
    // The callback changes the queue from within the end of a line, so the speaker must be done
    // with that line before it calls.
    speaker.say("question", SpeechKind::answer, [this] {
        speaker.stop();
        say("new subject");
    });
    const auto connection = QObject::connect(&speaker, &Speaker::isSpeakingChanged, [this] {
        // Two requests are “question” and “new subject”. Without this condition the silence from
        // the stop above would already bring “last word”.
        if (!speaker.isSpeaking() && voice.asked.size() == 2)
            say("last word");
    });
    endLine();
    EXPECT_EQ(speaker.caption(), "new subject");
    endLine();
    EXPECT_EQ(speaker.caption(), "last word");
    EXPECT_TRUE(speaker.isSpeaking());
    QObject::disconnect(connection);
}

TEST_F(SpeakerTest, AVoiceIntroducesItselfEvenWhenRepliesAreOff) {
    Settings::shared().setSpokenReplies(SpokenReplies::off);
    speaker.preview("Alicia (Italiano)");
    // The voice isn't in the known list yet, so the English sentence and the language of the
    // settings are used.
    EXPECT_EQ(speaker.caption(), "Hi, I'm Vebo. This is my voice.");
    EXPECT_EQ(voice.asked.back().language, "en-US");
    voice.known = {{"Alicia (Italiano)", "Alicia", "it_IT", "Ciao, io sono Alicia."}};
    // The first preview is still being spoken; the new one takes its place without waiting.
    speaker.preview("Alicia (Italiano)");
    EXPECT_EQ(speaker.caption(), "Ciao, io sono Alicia.");
    EXPECT_EQ(voice.asked.back().voice, "Alicia (Italiano)");
    EXPECT_EQ(voice.asked.back().language, "it_IT");
}

} // namespace
