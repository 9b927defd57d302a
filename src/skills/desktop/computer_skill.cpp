#include "skills/desktop/computer_skill.h"

#include <QStandardPaths>

#include "base/text.h"
#include "base/worker.h"
#include "skills/best_name.h"
#include "skills/desktop/failure_text.h"
#include "skills/desktop/note_file.h"
#include "skills/desktop/shortcuts.h"

namespace vebo {

Task<ToolOutcome> ComputerSkill::handle(ComputerAction action, Announce announce) {
    switch (action) {
    case ComputerAction::battery:
        return tellBattery(announce);
    case ComputerAction::darkModeOn:
        return darkMode(true, announce);
    case ComputerAction::darkModeOff:
        return darkMode(false, announce);
    case ComputerAction::brightnessUp:
        return stepBrightness(10, announce);
    case ComputerAction::brightnessDown:
        return stepBrightness(-10, announce);
    case ComputerAction::wifiOn:
        return setWifi(true, announce);
    case ComputerAction::wifiOff:
        return setWifi(false, announce);
    }
}

ToolOutcome ComputerSkill::done(const QString &text, const QString &symbol, Announce announce) {
    io_.confirm(text, symbol, announce);
    return {"ok"};
}

ToolOutcome ComputerSkill::failed(const Error &error, const QString &ifMissing) {
    io_.fail(explained(Result<>(std::unexpected(error)), ifMissing).error().message);
    return {"error"};
}

Task<ToolOutcome> ComputerSkill::tellBattery(Announce announce) {
    const auto battery = co_await desktop_.devices->battery();
    if (!battery)
        co_return failed(battery.error(), localized("Questo computer non ha batteria.",
                                                    "This computer has no battery."));
    const QString text =
        (battery->isCharging ? localized("Batteria al %1%, in carica.", "Battery at %1%, charging.")
                             : localized("Batteria al %1%.", "Battery at %1%."))
            .arg(battery->percent);
    if (announce == Announce::no)
        co_return ToolOutcome{text, text};
    co_return done(text, "bolt.fill", Announce::yes);
}

Task<ToolOutcome> ComputerSkill::darkMode(std::optional<bool> on, Announce announce) {
    const QString missing =
        localized("Questo desktop non ha un tema scuro.", "This desktop has no dark mode.");
    if (!on) {
        const auto isDark = co_await desktop_.session->isDark();
        if (!isDark)
            co_return failed(isDark.error(), missing);
        on = !*isDark;
    }
    if (const auto set = co_await desktop_.session->setDark(*on); !set)
        co_return failed(set.error(), missing);
    co_return done(*on ? localized("Tema scuro.", "Dark mode on.")
                       : localized("Tema chiaro.", "Light mode on."),
                   *on ? "moon.fill" : "sun.max.fill", announce);
}

Task<ToolOutcome> ComputerSkill::stepBrightness(int step, Announce announce) {
    const auto percent = co_await desktop_.devices->stepBrightness(step);
    if (!percent)
        co_return failed(percent.error(),
                         localized("La luminosità di questo schermo non si può cambiare.",
                                   "This screen's brightness can't be changed."));
    co_return done(localized("Luminosità al %1%.", "Brightness at %1%.").arg(*percent),
                   "sun.max.fill", announce);
}

Task<ToolOutcome> ComputerSkill::setWifi(bool on, Announce announce) {
    if (const auto set = co_await desktop_.devices->setWifi(on); !set)
        co_return failed(set.error(), localized("Questo computer non ha il Wi-Fi.",
                                                "This computer has no Wi-Fi."));
    co_return done(on ? localized("Wi-Fi acceso.", "Wi-Fi on.")
                      : localized("Wi-Fi spento.", "Wi-Fi off."),
                   "wifi", announce);
}

Task<ToolOutcome> ComputerSkill::runShortcut(QString name, Announce announce) {
    const QStringList names = Shortcuts::names();
    const auto best = bestName(name, names, 0.8);
    if (!best) {
        io_.fail(localized("Non trovo il comando rapido %1.", "I can't find the shortcut %1.")
                     .arg(name));
        co_return ToolOutcome{"not found"};
    }
    io_.confirm(localized("Eseguo %1.", "Running %1.").arg(names[*best]), "bolt.fill", announce);
    if (const auto run = co_await Shortcuts::run(names[*best]); !run)
        co_return failed(run.error());
    co_return ToolOutcome{"ok"};
}

Task<ToolOutcome> ComputerSkill::makeNote(QString text, std::optional<QString> title,
                                          Announce announce) {
    const QString folder =
        QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation) + "/Vebo";
    const auto note =
        co_await inThread([=] { return writeNote(folder, text, title.value_or(QString())); });
    if (!note)
        co_return failed(note.error());
    co_return done(localized("Nota salvata.", "Note saved."), "doc.text", announce);
}

} // namespace vebo
