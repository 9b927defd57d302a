/*
 * Gathers what surrounds the page of the open notch into one value, read afresh from the model and
 * the settings at each call. The current page decides much of it: the title, the way back, whether
 * a run can be stopped, and whether a toast is told here or left to the page.
 */
#include "ui/pages/expanded_content.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"

namespace vebo {

namespace {

// A jobs page without a run, a conversation page without a conversation and a reply page that has
// a prompt all fall through to the plain title of the page.
QString headerTitle(const AppModel &model) {
    if (model.notch().page() == NotchPage::jobs && model.jobs().run())
        return model.jobs().run()->title();
    if (model.notch().page() == NotchPage::diff)
        return model.jobs().diffTitle();
    if (model.notch().page() == NotchPage::conversation && model.jobs().conversation())
        return model.jobs().conversation()->title;
    if (model.notch().page() == NotchPage::reply && model.notch().replyPrompt().isEmpty())
        return localized("Chiedi a Vebo", "Ask Vebo");
    return title(model.notch().page());
}

// The order matters: the text of micSleep() goes before any word of the hot key, and with the wake
// word off neither is looked at.
QString microphoneHint(const AppModel &model, bool wakeWord) {
    if (wakeWord && model.voice().micSleep())
        return *model.voice().micSleep();
    if (wakeWord && model.voice().hotKeyLabel().isEmpty())
        return localized("Silenzia il microfono", "Mute the mic");
    if (wakeWord)
        return localized("Silenzia il microfono (resta solo %1)", "Mute the mic (only %1 opens it)")
            .arg(model.voice().hotKeyLabel());
    return localized("Microfono silenziato: tocca per riattivare «Ehi Vebo»",
                     "Mic muted: tap to listen for “Hey Vebo” again");
}

QString jobsLabel(int running) {
    const QString jobs = localized("Lavori", "Jobs");
    return running == 0 ? jobs : jobs + " · " + QString::number(running);
}

/// Whether the page itself tells what came of a tap.
bool showsToasts(NotchPage page) {
    return isSettings(page) || page == NotchPage::onboarding || page == NotchPage::setup ||
           page == NotchPage::result;
}

} // namespace

ExpandedContent expandedContent(const AppModel &model) {
    const Settings &settings = Settings::shared();
    const NotchPage page = model.notch().page();
    const std::optional<NotchPage> parent = parentOf(page);
    // Null off the jobs page or without a run, which makes both canStop and canOpenApp false.
    const RunViewModel *shownRun = page == NotchPage::jobs ? model.jobs().run().get() : nullptr;
    // The home page lists the notices itself.
    const auto shown = page == NotchPage::home ? model.notch().toast() : model.notch().shownToast();
    // An empty toast lets the notice fall back to the speech caption.
    const Toast toast = showsToasts(page) ? Toast() : shown.value_or(Toast());
    // The result's page shows the whole of what is being said.
    const QString said =
        page == NotchPage::result ? QString() : model.voice().speechCaption().value_or(QString());
    // In the notice, what is heard goes before a toast, and a toast before what is said. isError
    // is false while listening, because the notice is then the transcript.
    return {
        .title = headerTitle(model),
        .parentPage = parent ? enumName(*parent) : QString(),
        .microphoneSymbol =
            settings.wakeWordEnabled() && !model.voice().micSleep() ? "mic.fill" : "mic.slash.fill",
        .microphoneHint = microphoneHint(model, settings.wakeWordEnabled()),
        .jobs = jobsLabel(model.jobs().runningCount()),
        .canStop = shownRun && shownRun->status() == RunViewModel::Status::running,
        .canOpenApp = shownRun && !isCLI(shownRun->target()),
        .isError = !model.voice().isListening() && toast.isError,
        .notice = model.voice().isListening() ? model.voice().transcript()
                  : toast.text.isEmpty()      ? said
                                              : toast.text,
    };
}

} // namespace vebo
