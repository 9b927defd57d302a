/*
 * Drives a Notch through the state of an AppModel and checks what it shows: its phase, the
 * mascot's mood and brain, the page, its height and the time at which things close. Small
 * functions each bring about one situation, so the tables can name a case as a list of changes.
 * Time stands still until a test advances the ManualClock, which runs what is due by then;
 * advance(0ms) is enough for what was only put off to the next turn. Phase and mood need not
 * agree: a toast may show while the mascot thinks.
 */
#include "model/notch/notch.h"

#include <gtest/gtest.h>

#include "model/app_model.h"
#include "model/state/brains_state.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "testing/manual_clock.h"

using namespace vebo;

namespace {

class NotchTest : public testing::Test {
protected:
    ManualClock clock;
    AppModel model{clock};

    // Static, so that lambdas without a capture, the only ones that turn into a Change, can call
    // it.
    static std::shared_ptr<RunViewModel> run(AITarget target = AITarget::codex) {
        return std::make_shared<RunViewModel>(target, "fix it", std::nullopt);
    }
};

using Change = void (*)(AppModel &);
void listen(AppModel &model) {
    model.voice().setIsListening(true);
}
void think(AppModel &model) {
    model.voice().setIsThinking(true);
}
void speak(AppModel &model) {
    model.voice().setSpeechCaption("Ciao");
}
void showBand(AppModel &model) {
    model.stealth().setBand(StealthBand());
}
void succeed(AppModel &model) {
    model.notch().setToast(Toast{.text = "Done"});
}
void fail(AppModel &model) {
    model.notch().setToast(Toast{.text = "No", .isError = true});
}
void hover(AppModel &model) {
    model.notch().setHovering(true);
}
void play(AppModel &model) {
    model.music().setNowPlaying(NowPlaying{.playing = true});
}
void pause(AppModel &model) {
    model.music().setNowPlaying(NowPlaying{.playing = false});
}
void addWaitingJob(AppModel &model) {
    model.jobs().setJobChips({JobChip{.state = JobState::waiting}});
}
void work(AppModel &model) {
    model.jobs().setRunningCount(1);
}
void ring(AppModel &model) {
    model.everyday().setAlarmRinging(true);
}
void showSeenRun(AppModel &model) {
    // The run has to be in the model before run() can hand it out to be changed.
    model.jobs().setRun(std::make_shared<RunViewModel>(AITarget::codex, "fix it", std::nullopt));
    model.jobs().run()->setStatus(RunViewModel::Status::done);
    model.jobs().run()->setUnseen(false);
}
void showFailedRun(AppModel &model) {
    // Starts from the seen run and turns the two things that make it news: it failed, and nobody
    // has looked.
    showSeenRun(model);
    model.jobs().run()->setStatus(RunViewModel::Status::failed);
    model.jobs().run()->setUnseen(true);
}

} // namespace

TEST_F(NotchTest, TheMostUrgentThingGivesThePhaseAndTheMood) {
    struct Case {
        const char *name;
        QList<Change> changes;
        NotchPhase phase;
        MascotMood mood;
    };
    // Read together, the rows give two orders. For the phase: listening, band, speaking, toast,
    // compact, music, hover, idle. For the mood: listening, waiting, speaking, error, thinking,
    // done, idle. So an error toast puts its face over thinking, while a good toast shows but
    // leaves the thinking face.
    const Case cases[] = {
        {"nothing", {}, NotchPhase::idle, MascotMood::idle},
        {"hover", {hover}, NotchPhase::hover, MascotMood::idle},
        {"paused track", {pause}, NotchPhase::idle, MascotMood::idle},
        {"track", {play, hover}, NotchPhase::music, MascotMood::idle},
        {"seen run", {showSeenRun, play}, NotchPhase::music, MascotMood::idle},
        {"failed run", {showFailedRun, play}, NotchPhase::compact, MascotMood::error},
        {"thinking", {think, play}, NotchPhase::compact, MascotMood::thinking},
        {"toast", {succeed, play}, NotchPhase::toast, MascotMood::done},
        {"thinking, toast", {succeed, think}, NotchPhase::toast, MascotMood::thinking},
        {"thinking, error", {fail, think}, NotchPhase::toast, MascotMood::error},
        {"caption, error", {fail, speak}, NotchPhase::speaking, MascotMood::speaking},
        {"band, caption", {speak, showBand}, NotchPhase::band, MascotMood::speaking},
        {"waiting job", {speak, addWaitingJob}, NotchPhase::speaking, MascotMood::waiting},
        {"all",
         {listen, showBand, addWaitingJob, fail},
         NotchPhase::listening,
         MascotMood::listening},
    };
    for (const Case &test : cases) {
        // A new model for each row, as the changes of the last one would otherwise stay in force.
        AppModel state(clock);
        for (const Change change : test.changes)
            change(state);
        EXPECT_EQ(state.notch().phase(), test.phase) << test.name;
        EXPECT_EQ(state.notch().mascotMood(), test.mood) << test.name;
        // Opening wins over whatever the row has set up, even listening.
        state.notch().expand();
        EXPECT_EQ(state.notch().phase(), NotchPhase::expanded) << test.name;
    }
}

TEST_F(NotchTest, WithoutANotchOfTheScreenItStaysThinUntilItIsNeeded) {
    // Both phases are those of a notch that rests thin, the second once it is covered as well.
    // Thin, music or a working job alone does not widen it. Covered, the pointer and thinking do
    // not either, while a voice, an alarm, a request or news still comes through.
    const struct {
        const char *name;
        QList<Change> changes;
        NotchPhase usual, covered;
    } cases[] = {
        {"music", {play}, NotchPhase::idle, NotchPhase::idle},
        {"a working job", {work}, NotchPhase::idle, NotchPhase::idle},
        {"the pointer", {play, hover}, NotchPhase::music, NotchPhase::idle},
        {"listening", {listen}, NotchPhase::listening, NotchPhase::listening},
        {"thinking", {think}, NotchPhase::compact, NotchPhase::idle},
        {"speaking", {speak}, NotchPhase::speaking, NotchPhase::speaking},
        {"ringing", {ring}, NotchPhase::compact, NotchPhase::compact},
        {"a request", {addWaitingJob}, NotchPhase::compact, NotchPhase::compact},
        {"news", {showFailedRun}, NotchPhase::compact, NotchPhase::compact},
    };
    for (const auto &test : cases) {
        AppModel state(clock);
        state.notch().setRestsThin(true);
        for (const Change change : test.changes)
            change(state);
        EXPECT_EQ(state.notch().phase(), test.usual) << test.name;
        state.notch().setIsCovered(true);
        EXPECT_EQ(state.notch().phase(), test.covered) << test.name;
    }
}

TEST_F(NotchTest, LettersOnAPageWithoutAFieldBeginARequest) {
    QObject::connect(&model.notch(), &Notch::replyPageOpening,
                     [this] { model.notch().setReplyPrompt("Which one?"); });
    model.notch().open(NotchPage::home);
    // Both letters come before the clock has moved, so the second must join the draft of the first
    // without waiting for the page.
    for (const char *letter : {"h", "i"})
        model.notch().typeAhead(letter);
    clock.advance(0ms);
    EXPECT_TRUE(model.notch().takesTyping());
    EXPECT_EQ(model.notch().replyDraft(), "hi");
    EXPECT_EQ(model.notch().replyPrompt(), "Which one?") << "they see what it would answer";
}

TEST_F(NotchTest, TheShownJobTintsTheMascotUnlessSomethingElseAnswers) {
    model.jobs().setRun(run(AITarget::codex));
    EXPECT_EQ(model.notch().mascotBrain(), MascotBrain::openai);
    // The shown job gives way to an active brain unless a job is running, and even then while the
    // voice is thinking.
    model.brains().setActiveBrain(MascotBrain::gemini);
    EXPECT_EQ(model.notch().mascotBrain(), MascotBrain::gemini);
    model.jobs().setRunningCount(1);
    EXPECT_EQ(model.notch().mascotBrain(), MascotBrain::openai);
    model.voice().setIsThinking(true);
    EXPECT_EQ(model.notch().mascotBrain(), MascotBrain::gemini);
}

TEST_F(NotchTest, PagesGrowWithTheirContentUpToALimit) {
    struct Case {
        NotchPage page;
        double measured;
        double height;
    };
    // Home keeps at least 280 and at most 470, with the measured height in between: 0, 300 and 600
    // give 280, 300 and 470. The conversation may grow to 500.
    for (const auto &[page, measured, height] : {Case{NotchPage::home, 0, 280},
                                                 {NotchPage::home, 300, 300},
                                                 {NotchPage::home, 600, 470},
                                                 {NotchPage::conversation, 700, 500}}) {
        model.notch().setPage(page);
        model.notch().fit(page, measured);
        EXPECT_EQ(model.notch().pageHeight(), height) << measured;
    }
    int changes = 0;
    QObject::connect(&model.notch(), &Notch::pageFitsChanged, [&] { ++changes; });
    // The last is 1.4 above the first and still brings no new signal, so a view whose measure
    // wavers a little does not keep its listeners busy.
    for (const double height : {300.4, 300.9, 301.8})
        model.notch().fit(NotchPage::permissions, height);
    EXPECT_EQ(changes, 1);
}

TEST_F(NotchTest, QuestionsOfAnAgentGetATallJobsPage) {
    model.notch().setPage(NotchPage::jobs);
    model.jobs().setRun(run());
    model.jobs().run()->setPermission(PermissionRequest());
    EXPECT_EQ(model.notch().pageHeight(), 360);
    model.jobs().run()->setPermission(PermissionRequest{.plan = "1. Read"});
    EXPECT_EQ(model.notch().pageHeight(), 480);
}

TEST_F(NotchTest, ANewToastGetsItsFullTime) {
    model.notch().showToast({.text = "one"}, 3s);
    clock.advance(1s);
    model.notch().showToast({.text = "two"}, 3s);
    // That makes 3.9 s since the first toast, whose own end at 3 s must not take the second away.
    // This one is due at 4 s.
    clock.advance(2900ms);
    ASSERT_TRUE(model.notch().toast());
    EXPECT_EQ(model.notch().toast()->text, "two");
    clock.advance(100ms);
    EXPECT_FALSE(model.notch().toast());
}

TEST_F(NotchTest, ClosesAWhileAfterThePointerHasLeft) {
    const std::pair<NotchPage, milliseconds> cases[] = {
        {NotchPage::home, 1000ms}, {NotchPage::voice, 2500ms}, {NotchPage::diff, 2500ms}};
    for (const auto &[page, delay] : cases) {
        model.notch().open(page);
        model.notch().setHovering(true);
        model.notch().setHovering(false);
        clock.advance(delay - 1ms);
        model.notch().setHovering(true); // just in time
        // An hour shows that the pointer's return called the closing off and did not just delay
        // it.
        clock.advance(1h);
        EXPECT_TRUE(model.notch().isExpanded());
        model.notch().setHovering(false);
        clock.advance(delay);
        EXPECT_FALSE(model.notch().isExpanded());
    }
}

TEST_F(NotchTest, StaysOpenWhileSomethingNeedsIt) {
    const Change reasons[] = {
        [](AppModel &state) { state.notch().setIsPinned(true); },
        [](AppModel &state) { state.notch().setComposing(true); },
        [](AppModel &state) { state.notch().setPage(NotchPage::onboarding); },
        [](AppModel &state) {
            state.jobs().setRun(run());
            state.jobs().run()->setPermission(PermissionRequest());
        },
    };
    for (const Change reason : reasons) {
        AppModel state(clock);
        state.notch().expand();
        state.notch().scheduleCollapse(1s);
        // The reason arises after the collapse was scheduled, so looking for one only at the time
        // of scheduling would not do.
        reason(state);
        clock.advance(1h);
        EXPECT_TRUE(state.notch().isExpanded());
    }
}

TEST_F(NotchTest, KeepsItsPageWhenReopenedAtOnce) {
    model.notch().open(NotchPage::files);
    model.notch().collapse();
    // The way back to home is due after more than 400 ms and by 450 ms. Reopening before then has
    // to call it off, or the page would change under the user during the second that follows.
    clock.advance(400ms);
    model.notch().tapNotch();
    clock.advance(1s);
    EXPECT_EQ(model.notch().page(), NotchPage::files);
    model.notch().collapse();
    clock.advance(450ms);
    EXPECT_EQ(model.notch().page(), NotchPage::home);
}

TEST_F(NotchTest, ViewsLearnTheDirectionBeforeThePageChanges) {
    model.notch().open(NotchPage::music);
    EXPECT_EQ(model.notch().page(), NotchPage::music); // at once, since the notch was closed
    // Now that the notch is open, the direction is set at once and the page only at the next turn,
    // so a view knows which way to move before the old page goes.
    model.notch().popToRoot();
    EXPECT_EQ(model.notch().navDirection(), NavDirection::pop);
    EXPECT_EQ(model.notch().page(), NotchPage::music);
    clock.advance(0ms);
    EXPECT_EQ(model.notch().page(), NotchPage::home);
}

TEST_F(NotchTest, AClickOpensTheMusicWhileItPlays) {
    play(model);
    model.notch().tapNotch();
    EXPECT_EQ(model.notch().page(), NotchPage::music);
    EXPECT_TRUE(model.notch().isExpanded());
}

TEST_F(NotchTest, OpeningTheNotchShowsTheNews) {
    // Comes before the signal is connected, so that only what the two taps bring about is counted.
    showFailedRun(model);
    int changes = 0;
    QObject::connect(&model.notch(), &Notch::lookChanged, [&] { ++changes; });
    model.notch().tapNotch();
    EXPECT_FALSE(model.jobs().run()->unseen());
    model.notch().tapNotch();
    // The run has still failed, but once seen it no longer holds the notch at compact.
    EXPECT_EQ(model.notch().phase(), NotchPhase::idle);
    EXPECT_EQ(changes, 3); // opened, seen, closed
}

TEST_F(NotchTest, NothingTakesThePageAwayWhileTheUserTypes) {
    // The last field is the page that comes up when the reply is closed, or nothing if the notch
    // stays shut. Mere progress of a job is dropped, while another page, or a job that asks
    // something, waits its turn.
    const struct {
        NotchPage wanted;
        bool isAsked;
        std::optional<NotchPage> afterwards;
    } cases[] = {
        {NotchPage::jobs, false, {}}, // a job's first words
        {NotchPage::files, false, NotchPage::files},
        {NotchPage::jobs, true, NotchPage::jobs},
    };
    for (const auto &[wanted, isAsked, afterwards] : cases) {
        // The rows share one model, so this closes what the last one has left open.
        model.notch().collapse();
        model.notch().open(NotchPage::reply);
        model.notch().setHovering(true);
        model.notch().setHovering(false);
        model.jobs().setRun(run());
        if (isAsked)
            model.jobs().run()->setPermission(PermissionRequest{.id = "1"});
        model.notch().open(wanted);
        // Far beyond the 1 s or 2.5 s after which other pages close once the pointer has left:
        // typing holds this one.
        clock.advance(1min);
        QCoreApplication::processEvents();
        EXPECT_TRUE(model.notch().takesTyping());
        EXPECT_EQ(model.notch().page(), NotchPage::reply);

        model.notch().collapse();
        QCoreApplication::processEvents();
        EXPECT_EQ(model.notch().isExpanded() ? std::optional(model.notch().page()) : std::nullopt,
                  afterwards);
    }
}
