#include <gtest/gtest.h>
#include <QCoreApplication>

#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "ui/tests/played_pet.h"

using namespace vebo;

namespace {

struct PetStageTest : testing::Test, PlayedPet {
    ~PetStageTest() override {
        Settings::shared().setPetScenes(true);
        Settings::shared().setNotchRing(true);
    }

    /// Such as "bloom", "bloom left" and "retreat right".
    std::string playing() {
        pass();
        const auto &scene = pet.stage().scene;
        EXPECT_EQ(model.notch().petOnStage(), scene.has_value());
        if (!scene)
            return "";
        const char *seat = model.notch().petSeat() < 0   ? " left"
                           : model.notch().petSeat() > 0 ? " right"
                                                         : "";
        return (scene->retreating ? "retreat" : enumName(scene->cue.kind).toStdString()) + seat;
    }
    std::string ring() {
        pass();
        return pet.stage().ring ? enumName(*pet.stage().ring).toStdString() : "";
    }
    RunViewModel &startRun() {
        model.jobs().setRun(
            std::make_shared<RunViewModel>(AITarget::codex, "Mend it", std::nullopt));
        return *model.jobs().run();
    }
    void showLongToast() {
        model.notch().showToast({.text = "Codex has finished: all of the tests pass again"}, 30s);
    }
};

TEST_F(PetStageTest, NewsWaitsForTheEndOfAScene) {
    send(PetEventKind::tool, "Edit");
    send(PetEventKind::done);
    pass(4890ms);
    EXPECT_EQ(playing(), "weave");
    pass(10ms);
    EXPECT_EQ(playing(), "bloom");
    pass(3300ms);
    EXPECT_EQ(playing(), "");
}

TEST_F(PetStageTest, WhatNeedsTheStageEmptyStopsTheSceneAndTheOneThatWaits) {
    Settings &settings = Settings::shared();
    const std::vector<std::function<void(bool)>> hindrances{
        [&](bool on) { model.stealth().setIsOn(on); },
        [&](bool on) { model.notch().setBuddyOut(on); },
        [&](bool on) { model.notch().setIsExpanded(on); },
        [&](bool on) { settings.setPetScenes(!on); },
        [&](bool on) { reducesMotion = on, pet.relayout(); },
        [&](bool on) { allowsStage = !on, pet.relayout(); },
    };
    for (const auto &hinder : hindrances) {
        send(PetEventKind::done);
        send(PetEventKind::failed);
        EXPECT_EQ(playing(), "bloom");
        hinder(true);
        send(PetEventKind::waiting);
        EXPECT_EQ(playing(), "");
        hinder(false);
        pass(4s);
        EXPECT_EQ(playing(), "");
        pass(1min);
    }
}

TEST_F(PetStageTest, IsLeftBehindWhereThePageHadItsMascot) {
    for (const auto &[page, from] :
         {std::pair{NotchPage::home, QPointF(-266, 34)}, {NotchPage::jobs, QPointF(-278, -16)}}) {
        model.notch().open(page);
        pass(1001ms);
        model.notch().collapse();
        ASSERT_EQ(playing(), "leftBehind left");
        EXPECT_EQ(pet.stage().scene->cue.from, from);
        pass(10s);
    }
}

TEST_F(PetStageTest, DancesBesideTheTitleOfANewTrackAwayFromThePointer) {
    pointerX = 721;
    model.music().setNowPlaying(NowPlaying{.playing = true});
    model.music().setMusicBanner("Low Tide · Ada Brill");
    EXPECT_EQ(playing(), "groove left");
}

TEST_F(PetStageTest, KeepsItsSeatBesideALineThatIsWiderThanTheNotch) {
    showLongToast();
    send(PetEventKind::done);
    pass(1s);
    model.voice().setTranscript("any change");
    EXPECT_EQ(playing(), "bloom right");
}

TEST_F(PetStageTest, RetreatsFromADripWithoutAJump) {
    send(PetEventKind::timer); // a little left of the middle
    pass(2s);
    const PetTimeline before = pet.stage().scene->timeline;
    showLongToast();
    ASSERT_EQ(playing(), "retreat left");
    EXPECT_EQ(pet.stage().scene->timeline.pose(0), before.pose(2));
    EXPECT_EQ(pet.stage().scene->timeline.turn(0), before.turn(2));
    pass(600ms);
    model.notch().setToast(Toast{.text = "Another"});
    pass(650ms);
    EXPECT_EQ(playing(), "");
}

TEST_F(PetStageTest, BloomsToTheEndUnderTheReportThatFollowsTheNews) {
    send(PetEventKind::done);
    pass(500ms);
    showLongToast();
    EXPECT_EQ(playing(), "bloom");
    pass(2300ms);
    model.notch().setToast(Toast{.text = "Its next sentence"});
    EXPECT_EQ(playing(), "bloom");
}

TEST_F(PetStageTest, WhirlsHotForALongJob) {
    model.jobs().setRunningCount(1);
    pass(100s);
    model.jobs().setRunningCount(2);
    pass(81s);
    send(PetEventKind::tool, "Bash");
    ASSERT_EQ(playing(), "whirl");
    EXPECT_TRUE(pet.stage().scene->cue.heated);
}

TEST_F(PetStageTest, NapsAfterTenQuietMinutesForAUserWhoIsThere) {
    pass(1min);
    model.voice().setIsListening(true);
    model.voice().setIsListening(false);
    pass(10min);
    EXPECT_EQ(playing(), "");
    sinceLastInput = 1min;
    pass(30s);
    EXPECT_EQ(playing(), "");
    sinceLastInput = 59s;
    pass(30s);
    EXPECT_EQ(playing(), "nap");
}

TEST_F(PetStageTest, TheRingCallsAUserWhoIsAwayAndThePetGreetsThem) {
    using Status = RunViewModel::Status;
    struct Case {
        std::function<void()> happen;
        const char *ring, *greeting;
    };
    const std::vector<Case> cases{
        {[&] { startRun(); }, "", ""},
        {[&] { startRun().setStatus(Status::done); }, "finished", "bloom"},
        {[&] { model.jobs().run()->setUnseen(false); }, "", ""},
        {[&] {
             startRun().setUnseen(false); // the user has seen it begin
             model.jobs().run()->setStatus(Status::done);
         },
         "finished", "bloom"},
        {[&] { startRun().setStatus(Status::failed); }, "failed", "droop"},
        {[&] { model.jobs().setJobChips({{.state = JobState::waiting}}); }, "permission", "knock"},
        {[&] { startRun().setPermission(PermissionRequest{.plan = "Dig"}); }, "question", "knock"},
        {[&] { model.everyday().setAlarmRinging(true); }, "alarm", "chime"},
        {[&] { Settings::shared().setNotchRing(false); }, "", ""},
    };
    for (const Case &one : cases) {
        model.voice().setUserAway(true);
        pass(1min);
        one.happen();
        EXPECT_EQ(ring(), one.ring);
        model.voice().setUserAway(false);
        EXPECT_EQ(ring(), "");
        EXPECT_EQ(playing(), one.greeting);
    }
}

} // namespace
