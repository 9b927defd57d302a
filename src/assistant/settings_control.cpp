/*
 * Carries the wishes of the settings pages to the services and decides when the onboarding pages
 * show. The step that was reached lives in the setup state and the finished flag in the settings;
 * the two together choose the page. The onboarding comes back by itself only after start has run,
 * since that connects the notch to resumeOnboarding.
 */
#include "assistant/settings_control.h"

#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/setup_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"

namespace vebo {

SettingsControl::SettingsControl(Services &services)
    : services_(services) {
    services_.model.addActions(this);
}

void SettingsControl::start() {
    connect(&services_.model.notch(), &Notch::isExpandedChanged, this,
            &SettingsControl::resumeOnboarding);
    if (!Settings::shared().onboarded())
        services_.model.notch().open(NotchPage::onboarding);
}

/// The steps send the user away, to the browser or to a first question. Whoever has begun them
/// finds them again in the place of the home page, until that has a first answer to show.
void SettingsControl::resumeOnboarding() {
    AppModel &model = services_.model;
    const int step = model.setup().onboardingStep();
    // Step 0 means that nothing has been begun, so a notch that opens on the home page stays
    // there.
    if (!model.notch().isExpanded() || model.notch().page() != NotchPage::home || step == 0 ||
        Settings::shared().onboarded())
        return;
    // At tryIt an answer that is already there counts as finishing; at another step the same
    // answer changes nothing and the steps come back.
    if (step == int(OnboardingStep::tryIt) && !model.voice().lastAnswer().isEmpty())
        Settings::shared().setOnboarded(true);
    else
        model.notch().setPage(NotchPage::onboarding);
}

void SettingsControl::setOnboardingStep(int step) {
    // A step out of range is pulled to the nearest end: -1 becomes 0, and a number past the last
    // step becomes the last.
    const auto reached = OnboardingStep(std::clamp(step, 0, enumCount<OnboardingStep> - 1));
    services_.model.setup().setOnboardingStep(int(reached));
    if (reached == OnboardingStep::localBrain)
        services_.setup.recheckBrain();
    else if (reached == OnboardingStep::onlineBrains)
        services_.setup.recheckBrains();
    else if (reached == OnboardingStep::tryIt)
        services_.microphone.showWhyDeaf();
}

void SettingsControl::finishOnboarding() {
    Settings::shared().setOnboarded(true);
    services_.model.notch().collapse();
}

void SettingsControl::restartOnboarding() {
    // The finished flag stays as it was, so whoever had finished is not led back here from the
    // home page after closing the notch.
    services_.model.setup().setOnboardingStep(0);
    services_.model.notch().open(NotchPage::onboarding);
}

void SettingsControl::previewVoice(const QString &name) {
    if (services_.model.stealth().isOn())
        return services_.model.notch().showToast(
            {localized("In modalità stealth non parlo", "I don't speak in stealth mode"),
             "speaker.slash.fill"},
            3s);
    services_.speaker.preview(name);
}

Task<> SettingsControl::openAccessibility() {
    if (!co_await services_.permissions.openSettings(PermissionKind::accessibility))
        services_.io.fail(localized("Non trovo le impostazioni di questo desktop.",
                                    "I can't find this desktop's settings."));
}

} // namespace vebo
