#include "model/app_model.h"

#include <gtest/gtest.h>

#include "testing/manual_clock.h"

using namespace vebo;

namespace {

class AppModelTest : public testing::Test {
protected:
    ManualClock clock;
    AppModel model{clock};

    static std::shared_ptr<RunViewModel> run(AITarget target = AITarget::codex) {
        return std::make_shared<RunViewModel>(target, "fix it", std::nullopt);
    }
};

using Change = void (*)(AppModel &);
void listen(AppModel &model) {
    model.setIsListening(true);
}
void think(AppModel &model) {
    model.setIsThinking(true);
}
void speak(AppModel &model) {
    model.setSpeechCaption("Ciao");
}
void showBand(AppModel &model) {
    model.setBand(StealthBand());
}
void succeed(AppModel &model) {
    model.setToast(Toast{.text = "Done"});
}
void fail(AppModel &model) {
    model.setToast(Toast{.text = "No", .isError = true});
}
void hover(AppModel &model) {
    model.setHovering(true);
}
void play(AppModel &model) {
    model.setNowPlaying(NowPlaying{.playing = true});
}
void pause(AppModel &model) {
    model.setNowPlaying(NowPlaying{.playing = false});
}
void addWaitingJob(AppModel &model) {
    model.setJobChips({JobChip{.state = JobState::waiting}});
}
void showSeenRun(AppModel &model) {
    model.setRun(std::make_shared<RunViewModel>(AITarget::codex, "fix it", std::nullopt));
    model.run()->setStatus(RunViewModel::Status::done);
    model.run()->setUnseen(false);
}
void showFailedRun(AppModel &model) {
    showSeenRun(model);
    model.run()->setStatus(RunViewModel::Status::failed);
    model.run()->setUnseen(true);
}

} // namespace

TEST_F(AppModelTest, TheMostUrgentThingGivesThePhaseAndTheMood) {
    struct Case {
        const char *name;
        QList<Change> changes;
        NotchPhase phase;
        MascotMood mood;
    };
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
        AppModel state(clock);
        for (const Change change : test.changes)
            change(state);
        EXPECT_EQ(state.phase(), test.phase) << test.name;
        EXPECT_EQ(state.mascotMood(), test.mood) << test.name;
        state.expand();
        EXPECT_EQ(state.phase(), NotchPhase::expanded) << test.name;
    }
}

TEST_F(AppModelTest, TheShownJobTintsTheMascotUnlessSomethingElseAnswers) {
    model.setRun(run(AITarget::codex));
    EXPECT_EQ(model.mascotBrain(), MascotBrain::openai);
    model.setActiveBrain(MascotBrain::gemini);
    EXPECT_EQ(model.mascotBrain(), MascotBrain::gemini);
    model.setRunningCount(1);
    EXPECT_EQ(model.mascotBrain(), MascotBrain::openai);
    model.setIsThinking(true);
    EXPECT_EQ(model.mascotBrain(), MascotBrain::gemini);
}

TEST_F(AppModelTest, PagesGrowWithTheirContentUpToALimit) {
    struct Case {
        NotchPage page;
        double measured;
        double height;
    };
    for (const auto &[page, measured, height] : {Case{NotchPage::home, 0, 280},
                                                 {NotchPage::home, 300, 300},
                                                 {NotchPage::home, 600, 470},
                                                 {NotchPage::conversation, 700, 500}}) {
        model.setPage(page);
        model.fit(page, measured);
        EXPECT_EQ(model.pageHeight(), height) << measured;
    }
    int changes = 0;
    QObject::connect(&model, &AppModel::pageFitsChanged, [&] { ++changes; });
    for (const double height : {300.4, 300.9, 301.8})
        model.fit(NotchPage::permissions, height);
    EXPECT_EQ(changes, 1);
}

TEST_F(AppModelTest, QuestionsOfAnAgentGetATallJobsPage) {
    model.setPage(NotchPage::jobs);
    model.setRun(run());
    model.run()->setPermission(PermissionRequest());
    EXPECT_EQ(model.pageHeight(), 360);
    model.run()->setPermission(PermissionRequest{.plan = "1. Read"});
    EXPECT_EQ(model.pageHeight(), 480);
}

TEST_F(AppModelTest, ANewToastGetsItsFullTime) {
    model.showToast({.text = "one"}, 3s);
    clock.advance(1s);
    model.showToast({.text = "two"}, 3s);
    clock.advance(2900ms);
    ASSERT_TRUE(model.toast());
    EXPECT_EQ(model.toast()->text, "two");
    clock.advance(100ms);
    EXPECT_FALSE(model.toast());
}

TEST_F(AppModelTest, ClosesAWhileAfterThePointerHasLeft) {
    const std::pair<NotchPage, milliseconds> cases[] = {
        {NotchPage::home, 1000ms}, {NotchPage::voice, 2500ms}, {NotchPage::diff, 2500ms}};
    for (const auto &[page, delay] : cases) {
        model.open(page);
        model.setHovering(true);
        model.setHovering(false);
        clock.advance(delay - 1ms);
        model.setHovering(true); // just in time
        clock.advance(1h);
        EXPECT_TRUE(model.isExpanded());
        model.setHovering(false);
        clock.advance(delay);
        EXPECT_FALSE(model.isExpanded());
    }
}

TEST_F(AppModelTest, StaysOpenWhileSomethingNeedsIt) {
    const Change reasons[] = {
        [](AppModel &state) { state.setIsPinned(true); },
        [](AppModel &state) { state.setComposing(true); },
        [](AppModel &state) { state.setPage(NotchPage::onboarding); },
        [](AppModel &state) {
            state.setRun(run());
            state.run()->setPermission(PermissionRequest());
        },
    };
    for (const Change reason : reasons) {
        AppModel state(clock);
        state.expand();
        state.scheduleCollapse(1s);
        reason(state);
        clock.advance(1h);
        EXPECT_TRUE(state.isExpanded());
    }
}

TEST_F(AppModelTest, KeepsItsPageWhenReopenedAtOnce) {
    model.open(NotchPage::files);
    model.collapse();
    clock.advance(400ms);
    model.tapNotch();
    clock.advance(1s);
    EXPECT_EQ(model.page(), NotchPage::files);
    model.collapse();
    clock.advance(450ms);
    EXPECT_EQ(model.page(), NotchPage::home);
}

TEST_F(AppModelTest, ViewsLearnTheDirectionBeforeThePageChanges) {
    model.open(NotchPage::music);
    EXPECT_EQ(model.page(), NotchPage::music); // at once, since the notch was closed
    model.popToRoot();
    EXPECT_EQ(model.navDirection(), NavDirection::pop);
    EXPECT_EQ(model.page(), NotchPage::music);
    clock.advance(0ms);
    EXPECT_EQ(model.page(), NotchPage::home);
}

TEST_F(AppModelTest, AClickOpensTheMusicWhileItPlays) {
    play(model);
    model.tapNotch();
    EXPECT_EQ(model.page(), NotchPage::music);
    EXPECT_TRUE(model.isExpanded());
}

TEST_F(AppModelTest, OpeningTheNotchShowsTheNews) {
    showFailedRun(model);
    int changes = 0;
    QObject::connect(&model, &AppModel::changed, [&] { ++changes; });
    model.tapNotch();
    EXPECT_FALSE(model.run()->unseen());
    model.tapNotch();
    EXPECT_EQ(model.phase(), NotchPhase::idle);
    EXPECT_EQ(changes, 3); // opened, seen, closed
}

TEST_F(AppModelTest, NothingTakesThePageAwayWhileTheUserTypes) {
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
        model.collapse();
        model.open(NotchPage::reply);
        model.setHovering(true);
        model.setHovering(false);
        model.setRun(run());
        if (isAsked)
            model.run()->setPermission(PermissionRequest{.id = "1"});
        model.open(wanted);
        clock.advance(1min);
        QCoreApplication::processEvents();
        EXPECT_TRUE(model.takesTyping());
        EXPECT_EQ(model.page(), NotchPage::reply);

        model.collapse();
        QCoreApplication::processEvents();
        EXPECT_EQ(model.isExpanded() ? std::optional(model.page()) : std::nullopt, afterwards);
    }
}
