#include "ui/panel/wing_content.h"

#include <gtest/gtest.h>

#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "model/state/music_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "testing/manual_clock.h"
#include "ui/kit/colors.h"

using namespace vebo;

namespace {

using View = WingContent::View;
using Status = RunViewModel::Status;

void setRun(AppModel &model, Status status, bool asks = false) {
    auto run = std::make_shared<RunViewModel>(AITarget::codex, "fix the tests", std::nullopt);
    run->setStatus(status);
    if (asks)
        run->setPermission(PermissionRequest{.id = "1"});
    model.jobs().setRun(run);
}

void show(AppModel &model, const Toast &toast) {
    model.notch().setToast(toast);
}

struct Case {
    const char *name;
    std::function<void(AppModel &)> setUp;
    WingContent left;
    WingContent right;
};

const WingContent nothing;
const WingContent mascot{.view = View::mascot};
const WingContent codex{.view = View::providerMark, .detail = "terminal.fill"};
const WingContent spinner{.view = View::spinner};

WingContent status(const char *symbol, QColor color, bool pulsing = false) {
    return {.view = View::status, .detail = symbol, .color = color, .pulsing = pulsing};
}

const std::vector<Case> cases{
    {"idle", [](AppModel &) {}, nothing, nothing},
    {"hover", [](AppModel &model) { model.notch().setIsHovering(true); }, nothing, nothing},
    {"open while listening",
     [](AppModel &model) {
         model.voice().setIsListening(true);
         model.notch().setIsExpanded(true);
     },
     nothing, nothing},
    {"band", [](AppModel &model) { model.stealth().setBand(StealthBand{}); }, nothing, nothing},
    {"listening",
     [](AppModel &model) { model.voice().setIsListening(true); },
     mascot,
     {.view = View::waveform}},
    {"speaking",
     [](AppModel &model) { model.voice().setSpeechCaption("Ciao"); },
     mascot,
     {.view = View::speakingWave}},
    {"toast", [](AppModel &model) { show(model, {.symbol = "timer"}); }, mascot,
     status("timer", Colors::green)},
    {"toast of an application",
     [](AppModel &model) { show(model, {.symbol = "checkmark", .appPath = "files.desktop"}); },
     {.view = View::appIcon, .detail = "files.desktop"},
     status("checkmark", Colors::green)},
    {"error", [](AppModel &model) { show(model, {.symbol = "timer", .isError = true}); }, mascot,
     status("xmark", Colors::red)},
    {"music",
     [](AppModel &model) { model.music().setNowPlaying(NowPlaying{.playing = true}); },
     {.view = View::albumArt},
     {.view = View::music}},
    {"thinking beside a run",
     [](AppModel &model) {
         setRun(model, Status::running);
         model.voice().setIsThinking(true);
     },
     {.view = View::mascot, .detail = "thinking"},
     {.view = View::dust}},
    {"running", [](AppModel &model) { setRun(model, Status::running); }, codex, spinner},
    {"done", [](AppModel &model) { setRun(model, Status::done); }, codex,
     status("checkmark", Colors::green)},
    {"stopped", [](AppModel &model) { setRun(model, Status::stopped); }, codex,
     status("stop.fill", Colors::gray)},
    {"failed", [](AppModel &model) { setRun(model, Status::failed); }, codex,
     status("exclamationmark", Colors::red)},
    {"asking", [](AppModel &model) { setRun(model, Status::running, true); }, codex,
     status("hand.raised.fill", Colors::orange, true)},
    {"jobs without one on show", [](AppModel &model) { model.jobs().setRunningCount(2); }, mascot,
     spinner},
    {"silent",
     [](AppModel &model) { model.stealth().setIsOn(true); },
     mascot,
     {.view = View::symbol, .detail = "eye.slash"}},
    {"silent, but asking",
     [](AppModel &model) {
         model.stealth().setIsOn(true);
         setRun(model, Status::running, true);
     },
     codex, status("hand.raised.fill", Colors::orange, true)},
};

TEST(WingContent, FollowsTheModel) {
    for (const Case &expected : cases) {
        SCOPED_TRACE(expected.name);
        ManualClock clock;
        AppModel model(clock);
        expected.setUp(model);
        EXPECT_EQ(leftWing(model), expected.left);
        EXPECT_EQ(rightWing(model), expected.right);
    }
}

} // namespace
