/*
 * Feeds the frame of the open notch and says where its buttons lead. A refresh first builds the
 * content from the model and then looks after the toast, so that one already seen in the open
 * notch is cleared after closing. The taps don't touch the content themselves: they steer the
 * notch or call the actions, which may be absent.
 */
#include "ui/pages/expanded_view_model.h"

#include "base/text.h"
#include "model/jobs/session_actions.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/jobs_state.h"
#include "model/state/voice_state.h"

namespace vebo {

// The title of a run or a conversation is used only if there is one; otherwise the page's plain
// title stands in.
static QString headerTitle(const AppModel &model) {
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

// The hot key is named only if the wake word is on, the mic isn't asleep and a key has a label.
static QString microphoneHint(const AppModel &model, bool wakeWord) {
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

// None running gives "Jobs", two give "Jobs · 2".
static QString jobsLabel(int running) {
    const QString jobs = localized("Lavori", "Jobs");
    return running == 0 ? jobs : jobs + " · " + QString::number(running);
}

/// Whether the page itself tells what came of a tap.
static bool showsToasts(NotchPage page) {
    return isSettings(page) || page == NotchPage::onboarding || page == NotchPage::setup ||
           page == NotchPage::result;
}

ExpandedContent expandedContent(const AppModel &model) {
    const Settings &settings = Settings::shared();
    const NotchPage page = model.notch().page();
    const std::optional<NotchPage> parent = parentOf(page);
    const RunViewModel *shownRun = page == NotchPage::jobs ? model.jobs().run().get() : nullptr;
    // The home page lists the notices itself.
    const auto shown = page == NotchPage::home ? model.notch().toast() : model.notch().shownToast();
    // Where the page tells of toasts itself, this one is emptied, so the notice can still hold the
    // speech caption. On the result page that is empty too, and only a transcript remains.
    const Toast toast = showsToasts(page) ? Toast() : shown.value_or(Toast());
    // The result's page shows the whole of what is being said.
    const QString said =
        page == NotchPage::result ? QString() : model.voice().speechCaption().value_or(QString());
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

ModelParts ExpandedViewModel::parts() const {
    return {&model().notch(), &model().voice(), &model().jobs()};
}

void ExpandedViewModel::refresh() {
    // The content is read first, since endSeenToast() may clear the toast that it tells of.
    content_ = expandedContent(model());
    endSeenToast();
}

/// The closed notch doesn't show again what the open one has shown.
void ExpandedViewModel::endSeenToast() {
    Notch &notch = model().notch();
    const milliseconds now = model().clock().uptime();
    // While the notch is open, each refresh stores the toast, but toastSince_ moves only when the
    // toast differs from the last one. If it was first seen at 10.0 s of uptime, a refresh with
    // the notch closed leaves it at 10.4 s and clears it from 11.0 s on. A toast that came after
    // closing differs from toast_ and is kept.
    if (notch.isExpanded() && std::exchange(toast_, notch.toast()) != notch.toast())
        toastSince_ = now;
    else if (!notch.isExpanded() && toast_ && toast_ == notch.toast() && now - toastSince_ >= 1s)
        notch.setToast({});
}

// On a page without a parent nothing happens.
void ExpandedViewModel::goBack() {
    if (const auto parent = parentOf(model().notch().page()))
        model().notch().go(*parent, NavDirection::pop);
}

// A tap while the jobs page is already open leads back to the root.
void ExpandedViewModel::tapJobs() {
    if (model().notch().page() == NotchPage::jobs)
        model().notch().popToRoot();
    else
        model().notch().navigate(NotchPage::jobs);
}

void ExpandedViewModel::tapHistory() {
    if (model().notch().page() == NotchPage::history)
        model().notch().popToRoot();
    else if (auto *actions = model().actions<SessionActions>()) {
        if (model().notch().takesTyping()) // where a page that comes by itself would wait
            model().notch().navigate(NotchPage::history);
        actions->openHistory(model().jobs().historyProject());
    }
}

// The notch stays open unless openChatApp() reports success.
void ExpandedViewModel::tapOpenApp() {
    NotchActions *actions = model().actions();
    if (actions && actions->openChatApp())
        model().notch().collapse();
}

void ExpandedViewModel::tapSettings() {
    if (isSettings(model().notch().page()))
        model().notch().popToRoot();
    else
        model().notch().navigate(NotchPage::settings);
}

// Closing a reply goes through skipReply() instead of a plain collapse; without actions that page
// collapses like the others.
void ExpandedViewModel::tapClose() {
    NotchActions *actions = model().actions();
    if (actions && model().notch().page() == NotchPage::reply)
        actions->skipReply();
    else
        model().notch().collapse();
}

} // namespace vebo
