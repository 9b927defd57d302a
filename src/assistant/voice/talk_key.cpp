/*
 * Takes the key that starts listening, by a direct grab or, on Wayland, through the portal, and
 * keeps its label in the model. On Wayland a background task binds the key, waits for a quiet
 * moment and writes a note on the limits there, with a marker file to remember that it was told.
 */
#include "assistant/voice/talk_key.h"

#include <QFile>

#include "assistant/voice/announcer.h"
#include "base/log.h"
#include "base/text.h"
#include "base/vebo_files.h"
#include "model/app_model.h"
#include "model/notch/notch.h"
#include "model/settings.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"
#include "platform/desktop_limits.h"

namespace vebo {

// An empty key means that none is bound, so the note points to the settings instead.
static QString waylandNote(const QString &key) {
    const QString limits = localized(
        "Su Wayland non posso muovere le finestre, scrivere in altri programmi o usare il mouse. ",
        "On Wayland I can't move windows, type into other programs or use the mouse. ");
    if (!key.isEmpty())
        return limits + localized("Per parlarmi premi %1.", "Press %1 to talk.").arg(key);
    return limits + localized("Per parlarmi con un tasto: Impostazioni → Generale.",
                              "For a talk key, see Settings → General.");
}

TalkKey::TalkKey(Clock &clock, AppModel &model, Announcer &announcer,
                 const std::function<void()> &pressed)
    : clock_(clock)
    , model_(model)
    , announcer_(announcer) {
    if (!DesktopLimits::isWayland())
        grabbed_ = HotKey::registerDefault(pressed);
    showLabel();
    // TalkKey is no QObject, so its member portal_ serves as the context: the connections end with
    // it and can't call a destroyed object.
    QObject::connect(&Settings::shared(), &Settings::localeIDChanged, &portal_,
                     [this] { showLabel(); });
    if (!DesktopLimits::isWayland())
        return;
    QObject::connect(&portal_, &PortalKey::pressed, &portal_, pressed);
    QObject::connect(&portal_, &PortalKey::labelChanged, &portal_, [this] { showLabel(); });
    starting_.start(startOnWayland());
}

void TalkKey::showLabel() {
    // Without a grabbed key, as on Wayland, the label comes from the portal.
    QString label = grabbed_ ? grabbed_->label() : portal_.label();
    // "Ctrl+Space" becomes "Ctrl+Spazio".
    if (userLanguage() == Language::italian)
        label.replace("Space", "Spazio");
    model_.voice().setHotKeyLabel(label);
}

Task<> TalkKey::startOnWayland() {
    // Comes first, so that the note below can name the key.
    co_await portal_.bind();
    const QString told = VeboFiles::path("told-of-wayland");
    if (QFile::exists(told))
        co_return;
    // Looks once a second, and at least once after a pause, until nothing is shown, heard or
    // spoken that the note would disturb.
    do
        co_await clock_.pause(1s);
    while (model_.notch().isExpanded() || model_.voice().isListening() || model_.stealth().band() ||
           model_.notch().toast() || model_.voice().speechCaption());
    announcer_.write(waylandNote(portal_.label()));
    // The marker is written only after the note, so if Vebo ends while waiting, or this fails, the
    // note comes again at the next start.
    if (const auto noted = VeboFiles::write({}, told); !noted)
        qCWarning(assistantLog, "%s", qPrintable(noted.error().detail));
}

} // namespace vebo
