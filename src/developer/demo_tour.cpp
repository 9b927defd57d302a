#include "developer/demo_tour.h"

#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"

namespace vebo::DemoTour {

namespace {

/// Pictures of a movement, one after the other.
Task<> film(Clock &clock, const Snap &snap, QString name, int count) {
    for (int number = 0; number < count; ++number) {
        co_await clock.pause(60ms);
        snap(name + QString::number(number));
    }
}

Task<> listen(AppModel &model, const Snap &snap) {
    Clock &clock = model.clock();
    co_await clock.pause(1500ms);
    snap("0-idle");
    model.notch().setIsHovering(true);
    co_await clock.pause(1200ms);
    snap("1-hover");
    co_await clock.pause(300ms);
    model.notch().setIsHovering(false);
    model.voice().setIsListening(true);
    co_await film(clock, snap, "m-wings-", 6);
    co_await clock.pause(600ms);
    model.voice().setTranscript("apri");
    co_await clock.pause(700ms);
    model.voice().setTranscript("apri Firefox");
    co_await clock.pause(700ms);
    snap("2-listening");
    model.voice().setIsListening(false);
    model.voice().setTranscript({});
    model.notch().showToast({.text = "Apro Firefox",
                             .symbol = "checkmark",
                             .appPath = "/usr/share/applications/firefox-esr.desktop"},
                            1800ms);
    co_await clock.pause(900ms);
    snap("3-toast");
}

Task<> work(AppModel &model, const Snap &snap) {
    Clock &clock = model.clock();
    co_await clock.pause(1500ms);
    const auto run =
        std::make_shared<RunViewModel>(AITarget::claudeCode, "sistema i test", "giardino");
    model.jobs().setRun(run);
    co_await clock.pause(1000ms);
    snap("4-compact");
    co_await clock.pause(500ms);
    run->apply(ai::TextDelta{"Controllo i test che falliscono…"});
    run->apply(ai::Tool{"Bash", "npm test"});
    model.notch().open(NotchPage::jobs);
    co_await film(clock, snap, "m-expand-", 6);
    co_await clock.pause(1100ms);
    run->apply(PermissionRequest{
        .id = "demo", .toolName = "Bash", .summary = "npm run test -- --watch=false"});
    co_await clock.pause(1000ms);
    snap("5-permission");
    co_await clock.pause(1500ms);
    run->setPermission({});
    run->apply(ai::Text{"Ho corretto **2 test** in `src/auth.test.ts`. Tutto verde ✓"});
    run->apply(ai::Finished{.sessionID = "demo"});
    co_await clock.pause(1000ms);
    snap("6-done");
}

Task<> lookAtSettings(AppModel &model, const Snap &snap) {
    Clock &clock = model.clock();
    co_await clock.pause(1500ms);
    model.notch().navigate(NotchPage::settings);
    co_await clock.pause(150ms);
    snap("s-push-mid");
    co_await clock.pause(600ms);
    snap("s1-settings");
    model.notch().navigate(NotchPage::voice);
    co_await clock.pause(700ms);
    snap("s2-voice");
    model.notch().go(NotchPage::settings, NavDirection::pop);
    co_await clock.pause(700ms);
    model.notch().navigate(NotchPage::ai);
    co_await clock.pause(700ms);
    snap("s3-ai");
    model.notch().go(NotchPage::settings, NavDirection::pop);
    co_await clock.pause(150ms);
    snap("s-pop-mid");
    co_await clock.pause(600ms);
    model.notch().navigate(NotchPage::general);
    co_await clock.pause(700ms);
    snap("s4-general");
    model.notch().popToRoot();
    co_await clock.pause(700ms);
    snap("s5-home");
}

} // namespace

Task<> run(AppModel &model, Snap snap) {
    Clock &clock = model.clock();
    model.notch().setIsPinned(true);
    co_await listen(model, snap);
    co_await work(model, snap);
    co_await lookAtSettings(model, snap);
    model.jobs().run()->setUnseen(true); // or the closed notch would have nothing to show of it
    model.notch().collapse();
    co_await film(clock, snap, "m-collapse-", 5);
    co_await clock.pause(700ms);
    snap("7-done-compact");
    co_await clock.pause(1000ms);
    model.jobs().setRun({});
}

} // namespace vebo::DemoTour
