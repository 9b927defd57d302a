/*
 * Checks what the announcer says, shows in the band and keeps in the history, with a clock moved
 * by hand and a voice that records what it was asked to say. The fixture turns spoken replies off,
 * and the tests that need speech turn them on. The timing of the band is checked by advancing the
 * clock to just before its end and then to the end itself.
 */
#include "assistant/voice/announcer.h"

#include <gtest/gtest.h>

#include "assistant/questions/open_matters.h"
#include "assistant/voice/turn_state.h"
#include "model/app_model.h"
#include "model/history.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/stealth_state.h"
#include "platform/fake/silent_voice.h"
#include "testing/manual_clock.h"
#include "voice/speaker.h"

using namespace vebo;

namespace {

struct AnnouncerTest : testing::Test {
    ManualClock clock;
    AppModel model{clock};
    TurnState turn;
    OpenMatters matters{clock};
    // The speaker owns the voice; this reference lets the tests read what was asked of it, and it
    // is valid as long as the speaker is.
    SilentVoice &voice = *new SilentVoice;
    Speaker speaker{clock, std::unique_ptr<SpeechVoice>(&voice)};
    QStringList sounds;
    History history{clock};
    Announcer desk{
        clock, model, turn, history, matters, speaker, [this](const QString &sound, double) {
            sounds += sound;
        }};

    AnnouncerTest() {
        Settings::shared().setLocaleID("en-US");
        Settings::shared().setSpokenReplies(SpokenReplies::off);
    }
    // The settings are shared by the whole process, so the value is put back for the tests that
    // follow.
    ~AnnouncerTest() override { Settings::shared().setSpokenReplies(SpokenReplies::all); }
};

TEST_F(AnnouncerTest, WritesWhatItMayNotSay) {
    struct Case {
        SpeechKind kind;
        bool isShown, isRemembered;
    };
    using enum SpeechKind;
    for (const auto &[kind, isShown, isRemembered] :
         {Case{localConfirmation, false, false}, Case{routing, false, false},
          Case{answer, true, true}, Case{clarification, true, true}, Case{jobResult, true, false},
          Case{status, true, true}}) {
        // Clears the band of the case before, which would otherwise pass for this one's.
        desk.closeBand();
        bool isDelivered = false;
        // The number of the kind makes the line differ from those before it, so lastSpeech cannot
        // match by an earlier case. It is spoken with line breaks and remembered with blanks.
        const QString line = "All fine " + QString::number(int(kind));
        desk.speak(QString(line).replace(' ', '\n'), kind, [&] { isDelivered = true; });
        EXPECT_EQ(model.stealth().band().has_value(), isShown);
        EXPECT_EQ(history.lastSpeech() == line, isRemembered);
        EXPECT_TRUE(isDelivered);
    }
    EXPECT_TRUE(voice.asked.empty());
}

TEST_F(AnnouncerTest, AsksForAllOfADeed) {
    Settings::shared().setSpokenReplies(SpokenReplies::all);
    const QString question = R"(Hand “Repair it {"first": "send the keys"} `now`” to Claude?)";
    desk.speak(question, SpeechKind::clarification);
    ASSERT_EQ(voice.asked.size(), 1);
    EXPECT_EQ(voice.asked.front().text, question);
}

TEST_F(AnnouncerTest, ShowsTheBandForAsLongAsItTakesToRead) {
    // A longer text stays longer: 50 characters for 8 seconds, 280 for 20. Both ends are checked
    // to the millisecond.
    for (const auto &[characters, time] : {std::pair(50, 8s), std::pair(280, 20s)}) {
        desk.speak(QString(characters, 'a'), SpeechKind::answer);
        clock.advance(time - 1ms);
        EXPECT_TRUE(model.stealth().band());
        clock.advance(1ms);
        EXPECT_FALSE(model.stealth().band());
    }
}

TEST_F(AnnouncerTest, TakesNoPageFromWhoSetsSomethingUp) {
    for (const NotchPage page : {NotchPage::onboarding, NotchPage::voice}) {
        model.notch().open(page);
        desk.write("I can't speak Italian here.");
        // The text waits behind the page: a whole minute does not take the page away, and closing
        // it brings up the band.
        clock.advance(1min);
        EXPECT_EQ(model.notch().phase(), NotchPhase::expanded);
        model.notch().collapse();
        EXPECT_EQ(model.notch().phase(), NotchPhase::band);
        desk.closeBand();
    }
}

TEST_F(AnnouncerTest, LeavesTheTextOnShowOfWhichItTells) {
    model.notch().open(NotchPage::result);
    desk.speak("Here it is.", SpeechKind::answer);
    EXPECT_TRUE(model.notch().isOn(NotchPage::result));
}

TEST_F(AnnouncerTest, KeepsLinesOfOneAnswerTogether) {
    Settings::shared().setSpokenReplies(SpokenReplies::all);
    model.stealth().setIsOn(true);
    // The callback of this first line must not run, though its words stay in the band.
    desk.speak("It rains.", SpeechKind::answer, [] { FAIL(); });
    clock.advance(3s);
    desk.speak("Take an umbrella.", SpeechKind::answer);
    EXPECT_EQ(model.stealth().band()->answer, "It rains. Take an umbrella.");
    clock.advance(29s);
    EXPECT_TRUE(model.stealth().band());

    desk.speak("Done.", SpeechKind::answer);
    EXPECT_EQ(model.stealth().band()->answer, "Done.");
    // That is 31 seconds after the umbrella line but two after this one, which has a time of its
    // own.
    clock.advance(2s);
    EXPECT_TRUE(model.stealth().band()) << "another one's time was over";
    EXPECT_TRUE(voice.asked.empty());
}

TEST_F(AnnouncerTest, NewsAndAnAnswerToOthersStandTogether) {
    model.stealth().setIsOn(true);
    const StealthBand heard{
        .question = "When?", .source = StealthBand::Source::call, .answer = "In May."};
    const auto isShown = [&](const char *note) {
        return model.stealth().band()->note == note && model.stealth().band()->answer == "In May.";
    };
    desk.showBand(heard);
    desk.hideBandAfter(1min);
    clock.advance(50s);
    desk.speak("Time's up: pasta.", SpeechKind::status);
    EXPECT_TRUE(isShown("Time's up: pasta."));
    // Now 109 seconds have passed since the band was first shown, well past its own minute: the
    // news has begun a new one.
    clock.advance(59s);
    EXPECT_TRUE(model.stealth().band()) << "it is hidden before the news can be read";
    clock.advance(1s);
    EXPECT_FALSE(model.stealth().band());

    desk.speak("Time's up: tea.", SpeechKind::status);
    clock.advance(1s);
    desk.showBand(heard);
    EXPECT_TRUE(isShown("Time's up: tea."));
    // Eleven seconds after the news the same answer is shown without it, while one second after it
    // the news was still kept.
    clock.advance(10s);
    desk.showBand(heard);
    EXPECT_TRUE(isShown(""));
}

TEST_F(AnnouncerTest, OffersOnlyWhatWasHeard) {
    Settings::shared().setSpokenReplies(SpokenReplies::all);
    for (const char *sentence : {"Shall I add the party?", "Shall I note the number?"})
        desk.speakAnswer(sentence, 1);
    EXPECT_EQ(desk.closingQuestion().takeOffer(), "Shall I add the party?");
}

TEST_F(AnnouncerTest, PlaysSoundsOnlyWhereTheyAreWanted) {
    desk.earcon("Pop");
    model.stealth().setIsOn(true);
    desk.earcon("Tink");
    model.stealth().setIsOn(false);
    Settings::shared().setEarcons(false);
    desk.earcon("Basso");
    Settings::shared().setEarcons(true);
    EXPECT_EQ(sounds, QStringList{"Pop"});
}

} // namespace
