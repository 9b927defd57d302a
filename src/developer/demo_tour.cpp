#include "developer/demo_tour.h"

#include "model/notch/notch.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"

namespace vebo::DemoTour {

namespace {

/// Takes pictures of what the notch has come to after a while.
struct Camera {
    Clock &clock;
    const Snap &snap;

    Task<> after(milliseconds pause, QString name) const {
        co_await clock.pause(pause);
        snap(name);
    }
    /// Of a movement, one after the other.
    Task<> film(QString name, int count) const {
        for (int number = 0; number < count; ++number)
            co_await after(60ms, name + QString::number(number));
    }
};

Task<> listen(AppModel &model, const Camera &camera) {
    co_await camera.after(1500ms, "0-idle");
    model.notch().setIsHovering(true);
    co_await camera.after(1200ms, "1-hover");
    co_await camera.clock.pause(300ms);
    model.notch().setIsHovering(false);
    model.voice().setIsListening(true);
    co_await camera.film("m-wings-", 6);
    co_await camera.clock.pause(600ms);
    model.voice().setTranscript("apri");
    co_await camera.clock.pause(700ms);
    model.voice().setTranscript("apri Firefox");
    co_await camera.after(700ms, "2-listening");
    model.voice().setIsListening(false);
    model.voice().setTranscript({});
    model.notch().showToast({.text = "Apro Firefox",
                             .symbol = "checkmark",
                             .appPath = "/usr/share/applications/firefox-esr.desktop"},
                            1800ms);
    co_await camera.after(900ms, "3-toast");
}

Task<> work(AppModel &model, const Camera &camera) {
    co_await camera.clock.pause(1500ms);
    const auto run =
        std::make_shared<RunViewModel>(AITarget::claudeCode, "sistema i test", "giardino");
    model.jobs().setRun(run);
    co_await camera.after(1000ms, "4-compact");
    co_await camera.clock.pause(500ms);
    run->apply(ai::TextDelta{"Controllo i test che falliscono…"});
    run->apply(ai::Tool{"Bash", "npm test"});
    model.notch().open(NotchPage::jobs);
    co_await camera.film("m-expand-", 6);
    co_await camera.clock.pause(1100ms);
    run->apply(PermissionRequest{
        .id = "demo", .toolName = "Bash", .summary = "npm run test -- --watch=false"});
    co_await camera.after(1000ms, "5-permission");
    co_await camera.clock.pause(1500ms);
    run->setPermission({});
    run->apply(ai::Text{"Ho corretto **2 test** in `src/auth.test.ts`. Tutto verde ✓"});
    run->apply(ai::Finished{.sessionID = "demo"});
    co_await camera.after(1000ms, "6-done");
}

Task<> lookAtSettings(AppModel &model, const Camera &camera) {
    co_await camera.clock.pause(1500ms);
    model.notch().navigate(NotchPage::settings);
    co_await camera.after(150ms, "s-push-mid");
    co_await camera.after(600ms, "s1-settings");
    model.notch().navigate(NotchPage::voice);
    co_await camera.after(700ms, "s2-voice");
    model.notch().go(NotchPage::settings, NavDirection::pop);
    co_await camera.clock.pause(700ms);
    model.notch().navigate(NotchPage::ai);
    co_await camera.after(700ms, "s3-ai");
    model.notch().go(NotchPage::settings, NavDirection::pop);
    co_await camera.after(150ms, "s-pop-mid");
    co_await camera.clock.pause(600ms);
    model.notch().navigate(NotchPage::general);
    co_await camera.after(700ms, "s4-general");
    model.notch().popToRoot();
    co_await camera.after(700ms, "s5-home");
}

} // namespace

Task<> run(AppModel &model, Snap snap) {
    const Camera camera{model.clock(), snap};
    model.notch().setIsPinned(true);
    co_await listen(model, camera);
    co_await work(model, camera);
    co_await lookAtSettings(model, camera);
    model.jobs().run()->setUnseen(true); // or the closed notch would have nothing to show of it
    model.notch().collapse();
    co_await camera.film("m-collapse-", 5);
    co_await camera.after(700ms, "7-done-compact");
    co_await camera.clock.pause(1000ms);
    model.jobs().setRun({});
}

} // namespace vebo::DemoTour
