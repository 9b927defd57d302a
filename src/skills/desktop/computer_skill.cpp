#include "skills/desktop/computer_skill.h"

#include <QDir>
#include <QStandardPaths>

#include "base/text.h"
#include "base/vebo_files.h"
#include "base/worker.h"
#include "model/history.h"
#include "skills/best_name.h"
#include "skills/desktop/failure_text.h"
#include "skills/desktop/note_file.h"
#include "skills/desktop/shortcuts.h"

namespace vebo {

namespace {

QString noSuchNote(const QString &name) {
    return localized("Non trovo la nota «%1».", "I can't find the note “%1”.").arg(name);
}

} // namespace

DeedOutcome ComputerSkill::failed(const Error &error, const QString &ifMissing) {
    return io_.failed(explained(Result<>(std::unexpected(error)), ifMissing).error().message,
                      error.code);
}

Task<DeedOutcome> ComputerSkill::battery() {
    const auto battery = co_await desktop_.devices->battery();
    if (!battery)
        co_return failed(battery.error(), localized("Questo computer non ha batteria.",
                                                    "This computer has no battery."));
    const QString text =
        (battery->isCharging ? localized("Batteria al %1%, in carica.", "Battery at %1%, charging.")
                             : localized("Batteria al %1%.", "Battery at %1%."))
            .arg(battery->percent);
    co_return DeedOutcome{text, text};
}

Task<DeedOutcome> ComputerSkill::perform(deed::DarkMode style, Announce announce) {
    const QString missing =
        localized("Questo desktop non ha un tema scuro.", "This desktop has no dark mode.");
    if (!style.on) {
        const auto isDark = co_await desktop_.session->isDark();
        if (!isDark)
            co_return failed(isDark.error(), missing);
        style.on = !*isDark;
    }
    if (const auto set = co_await desktop_.session->setDark(*style.on); !set)
        co_return failed(set.error(), missing);
    co_return io_.done(*style.on ? localized("Tema scuro.", "Dark mode on.")
                                 : localized("Tema chiaro.", "Light mode on."),
                       *style.on ? "moon.fill" : "sun.max.fill", announce);
}

Task<DeedOutcome> ComputerSkill::perform(deed::Brightness step, Announce announce) {
    const auto percent = co_await desktop_.devices->stepBrightness(step.up ? 10 : -10);
    if (!percent)
        co_return failed(percent.error(),
                         localized("La luminosità di questo schermo non si può cambiare.",
                                   "This screen's brightness can't be changed."));
    co_return io_.done(localized("Luminosità al %1%.", "Brightness at %1%.").arg(*percent),
                       "sun.max.fill", announce);
}

Task<DeedOutcome> ComputerSkill::perform(deed::Wifi wifi, Announce announce) {
    if (const auto set = co_await desktop_.devices->setWifi(wifi.on); !set)
        co_return failed(set.error(), localized("Questo computer non ha il Wi-Fi.",
                                                "This computer has no Wi-Fi."));
    co_return io_.done(wifi.on ? localized("Wi-Fi acceso.", "Wi-Fi on.")
                               : localized("Wi-Fi spento.", "Wi-Fi off."),
                       "wifi", announce);
}

Task<DeedOutcome> ComputerSkill::perform(deed::RunShortcut shortcut, Announce announce) {
    const QStringList names = Shortcuts::names();
    const auto best = bestName(shortcut.name, names, 0.8);
    if (!best)
        co_return io_.failed(
            localized("Non trovo il comando rapido %1.", "I can't find the shortcut %1.")
                .arg(shortcut.name),
            Error::Code::notFound);
    io_.confirm(localized("Eseguo %1.", "Running %1.").arg(names[*best]), "bolt.fill", announce);
    if (const auto run = co_await Shortcuts::run(names[*best]); !run)
        co_return failed(run.error());
    co_return DeedOutcome{"done: " + names[*best]};
}

Task<DeedOutcome> ComputerSkill::perform(deed::Note note, Announce announce) {
    const QString folder = notesFolder();
    const auto written = co_await inThread(
        [=] { return writeNote(folder, note.text, note.title.value_or(QString())); });
    if (!written)
        co_return failed(written.error());
    noteUndo(localized("la nota", "the note"),
             [path = *written] { return QFile::moveToTrash(path); });
    co_return io_.done(localized("Nota salvata.", "Note saved."), "doc.text", announce);
}

void ComputerSkill::noteUndo(const QString &about, const std::function<bool()> &undo) {
    const auto takeBack = [undo] {
        return ready(undo() ? Result<>()
                            : failure(Error::Code::refused,
                                      localized("La nota non è più com'era: la lascio così.",
                                                "The note has changed: I'll leave it as it is.")));
    };
    io_.history().add({History::Kind::deed, about, takeBack});
}

std::optional<QString> ComputerSkill::noteCalled(const QString &name) const {
    const QDir folder(notesFolder());
    const QStringList files = folder.entryList({"*.txt"}, QDir::Files);
    QStringList names;
    for (const QString &file : files)
        names += QFileInfo(file).completeBaseName();
    const auto best = bestName(name, names, 0.7);
    return best ? std::optional(folder.filePath(files[*best])) : std::nullopt;
}

DeedOutcome ComputerSkill::removeNote(const QString &name) {
    const auto file = noteCalled(name);
    if (!file)
        return io_.failed(noSuchNote(name), Error::Code::notFound);
    QString inTrash;
    if (!QFile::moveToTrash(*file, &inTrash))
        return io_.failed(
            localized("Non riesco a togliere la nota «%1».", "I can't remove the note “%1”.")
                .arg(QFileInfo(*file).completeBaseName()));
    noteUndo(name, [path = *file, inTrash] { return QFile::rename(inTrash, path); });
    return io_.done(localized("Nota nel cestino: %1.", "Note moved to the trash: %1.")
                        .arg(QFileInfo(*file).completeBaseName()),
                    "trash", Announce::yes);
}

DeedOutcome ComputerSkill::addToNote(const QString &name, const QString &line) {
    const auto path = noteCalled(name);
    if (!path)
        return io_.failed(noSuchNote(name), Error::Code::notFound);
    QFile file(*path);
    const qint64 before = file.size();
    if (!file.open(QFile::Append) || file.write(line.toUtf8() + '\n') < 0 || !file.flush())
        return failed({Error::Code::refused, {}, file.errorString()});
    noteUndo(line, [path = *path, before, after = file.size()] { // unless more has been written
        return QFileInfo(path).size() == after && QFile::resize(path, before);
    });
    return io_.done(localized("Aggiunto alla nota %1.", "Added to the note %1.")
                        .arg(QFileInfo(file).completeBaseName()),
                    "doc.text", Announce::yes);
}

DeedOutcome ComputerSkill::takeFromNote(const QString &name, const QString &line) {
    const auto path = noteCalled(name);
    if (!path)
        return io_.failed(noSuchNote(name), Error::Code::notFound);
    const auto before = VeboFiles::read(*path);
    if (!before)
        return failed(before.error());
    QStringList lines = QString::fromUtf8(*before).split('\n');
    const auto place = bestName(line, lines, 0.7);
    const QString title = QFileInfo(*path).completeBaseName();
    if (!place)
        return io_.failed(localized("Nella nota %1 non trovo «%2».", "“%2” isn't in the note %1.")
                              .arg(title, line),
                          Error::Code::notFound);
    const QString taken = lines.takeAt(*place).trimmed();
    const auto write = [path = *path](const QByteArray &text) {
        return VeboFiles::write(text, path, VeboFiles::Mode::asBefore);
    };
    if (const auto saved = write(lines.join('\n').toUtf8()); !saved)
        return failed(saved.error());
    io_.history().add(
        {History::Kind::deed, taken, [write, text = *before] { return ready(write(text)); }});
    return io_.done(
        localized("Tolto dalla nota %1: %2.", "Taken off the note %1: %2.").arg(title, taken),
        "doc.text", Announce::yes);
}

} // namespace vebo
