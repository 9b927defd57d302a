/*
 * Carries out spoken wishes about the computer: volume, theme, brightness, radios, do not disturb,
 * speaking speed and the user's own shortcuts, and tells the battery's charge. A wish that changes
 * a setting acts first, turns an error into a sentence for the user, then records itself with a
 * way back and answers. Corrections of volume and brightness run through the same methods again,
 * so they are recorded too. Shortcuts are first matched to a file by name and then run as a
 * process.
 */
#include "skills/desktop/computer_skill.h"

#include <algorithm>

#include <QDir>

#include "base/text.h"
#include "base/vebo_files.h"
#include "model/settings.h"
#include "model/state/everyday_state.h"
#include "skills/best_name.h"
#include "skills/desktop/failure_text.h"
#include "system/process/process_runner.h"

namespace vebo {

namespace {

/// Programs that the user has put into the folder "Shortcuts" of Vebo's data folder, to run them by
/// name.
namespace Shortcuts {

// The folder is read on each call, so a new file counts at once. The order by name decides which
// of two files with the same base name is run.
QFileInfoList files() {
    return QDir(VeboFiles::path("Shortcuts"))
        .entryInfoList(QDir::Files | QDir::Executable, QDir::Name);
}

/// As their files are called, without an ending such as ".sh".
QStringList names() {
    // Only the last ending goes: "backup.old.sh" is called "backup.old".
    return textsOf(files(), &QFileInfo::completeBaseName);
}

/// Runs one of these names to its end, which must come within a minute.
Task<Result<>> run(QString name) {
    const QFileInfoList all = files();
    // Looked up again by its exact base name, since the file may be gone since the name was found.
    const auto file = std::ranges::find(all, name, &QFileInfo::completeBaseName);
    if (file == all.end())
        co_return failure(Error::Code::notFound, {});
    const ProcessResult result =
        co_await ProcessRunner::run(file->filePath(), {}, file->path(), 60s);
    // Any status but 0 is a failure, and the last line of the error output becomes its message.
    // Trimming first keeps a final line break from making that line empty.
    if (result.status != 0)
        co_return failure(Error::Code::unavailable,
                          result.error.trimmed().section('\n', -1).trimmed(),
                          QString("a shortcut ended with %1").arg(result.status));
    co_return Result<>();
}

} // namespace Shortcuts

} // namespace

static Result<Toast> changeVolume(OutputVolume &output, const VolumeChange &change) {
    using Kind = VolumeChange::Kind;
    // The output tells only whether it worked, so each failure is reported as a missing sound
    // output.
    const auto done = [](bool isDone, const Toast &toast) {
        return isDone ? Result<Toast>(toast)
                      : failure(Error::Code::notFound, localized("Non trovo nessuna uscita audio.",
                                                                 "There's no sound output."));
    };
    if (change.kind == Kind::mute)
        return done(output.setMuted(true),
                    {localized("Audio spento", "Muted"), "speaker.slash.fill"});
    if (change.kind == Kind::unmute)
        return done(output.setMuted(false),
                    {localized("Audio acceso", "Sound on"), "speaker.wave.2.fill"});
    const int now = qRound(output.volume().value_or(0) * 100);
    // Down takes 10 points or half, whichever leaves more: 50 becomes 40, but 12 becomes 6 and not
    // 2. Below 20 the halving wins, so the steps shrink. An unknown volume counts as 0.
    const int wanted = change.kind == Kind::set ? change.level
                       : change.kind == Kind::up
                           ? now + 10
                           : std::max(now - 10, now / 2); // smaller near silence
    // The limit is 100, except that "up" never lowers a volume that is above it already: from 95
    // it goes to 100, from 120 it stays at 120. "Down" from 130 lands at 100.
    const int level = std::clamp(wanted, 0, std::max(change.kind == Kind::up ? now : 0, 100));
    // Who asks for more wants to hear it.
    const bool isDone = output.setVolume(level / 100.0) &&
                        (change.kind == Kind::down || level == 0 || output.setMuted(false));
    return done(isDone, {QString("Volume %1%").arg(level), "speaker.wave.2.fill"});
}

// The error is wrapped into a result only because explained() takes one. The sentence comes from
// there, while the code stays that of the original error.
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

/// Each can be put back as it was, which need not be the opposite.
void ComputerSkill::note(const QString &told, const WayBack &undo,
                         const History::Changeable &changeable) {
    // An empty way back marks the deed as one without effect, so callers pass one when nothing has
    // changed.
    io_.history().add({.kind = History::Kind::deed,
                       .about = told,
                       .undo = undo,
                       .changeable = changeable,
                       .effect = undo ? History::Effect::changed : History::Effect::none});
}

Task<DeedOutcome> ComputerSkill::perform(deed::Volume wish, Announce announce) {
    // This comes before the volume is read, so that the values kept for undo are those after the
    // call, not before it.
    restoreVolume_();
    OutputVolume &output = *desktop_.volume;
    const auto volume = output.volume();
    const bool isMuted = output.isMuted();
    // Volume and mute are copied as they were before the change, while the output is held by
    // reference and must outlive the history entry. Without a known volume the undo fails, and the
    // mute state is then left alone.
    const auto undo = [=, this, &output] {
        restoreVolume_();
        const bool isBack = volume && output.setVolume(*volume) && output.setMuted(isMuted);
        return ready(isBack ? Result<>() : failure(Error::Code::unavailable, {}));
    };
    const auto toast = changeVolume(output, wish.change);
    if (!toast)
        co_return io_.failed(toast.error().message, toast.error().code);
    const bool isUnheard = // an alarm turns the sound on
        output.isOff() &&
        std::ranges::any_of(io_.model().everyday().timers(), [](const VeboTimer &timer) {
            return timer.kind == VeboTimer::Kind::timer;
        });
    // A corrected level becomes a new wish to set the volume, so it gets the same limits and its
    // own way back.
    const auto correct = [this](const DeedValue &level) {
        return perform(deed::Volume{{VolumeChange::Kind::set, std::get<int>(level)}},
                       Announce::yes);
    };
    // Compared with the output after the change, not with the wish: "up" at 100% with the sound on
    // changes nothing and gets no way back.
    const bool isSame = output.volume() == volume && output.isMuted() == isMuted;
    note(toast->text, isSame ? WayBack() : undo, {{0}, correct});
    // The warning is announced even where the caller wanted no announcement.
    if (isUnheard)
        co_return io_.done(
            toast->text + localized(". Il timer non si sentirà.", ". The timer won't be heard."),
            toast->symbol, Announce::yes);
    co_return io_.report(*toast, announce);
}

Task<DeedOutcome> ComputerSkill::perform(deed::DarkMode style, Announce announce) {
    const QString missing =
        localized("Questo desktop non ha un tema scuro.", "This desktop has no dark mode.");
    // Without a stated style the wish means the other one, so the current style is asked for
    // first. From here on style.on has a value.
    if (!style.on) {
        const auto isDark = co_await desktop_.session->isDark();
        if (!isDark)
            co_return failed(isDark.error(), missing);
        style.on = !*isDark;
    }
    // The session returns the way back itself, so the style before needs no keeping here.
    const auto undo = co_await desktop_.session->setDark(*style.on);
    if (!undo)
        co_return failed(undo.error(), missing);
    const QString told = *style.on ? localized("Tema scuro.", "Dark mode on.")
                                   : localized("Tema chiaro.", "Light mode on.");
    note(told, *undo);
    co_return io_.done(told, *style.on ? "moon.fill" : "sun.max.fill", announce);
}

Task<DeedOutcome> ComputerSkill::perform(deed::Brightness step, Announce announce) {
    return stepBrightness(step.up ? 10 : -10, announce);
}

Task<DeedOutcome> ComputerSkill::stepBrightness(int step, Announce announce) {
    const auto change = co_await desktop_.devices->stepBrightness(step);
    if (!change)
        co_return failed(change.error(),
                         localized("La luminosità di questo schermo non si può cambiare.",
                                   "This screen's brightness can't be changed."));
    const QString told = localized("Luminosità al %1%.", "Brightness at %1%.").arg(change->now);
    // The user corrects to a percentage but the device takes steps, so the difference is passed:
    // at 60, a correction to 45 is a step of -15. It counts from the level reached here, which is
    // copied since the result is gone by then.
    const auto correct = [this, now = change->now](const DeedValue &percent) {
        return stepBrightness(std::get<int>(percent) - now, Announce::yes);
    };
    // At the end of the range a step may change nothing; then there is nothing to put back.
    note(told, change->now == change->before ? WayBack() : change->back, {{change->now}, correct});
    co_return io_.done(told, "sun.max.fill", announce);
}

Task<DeedOutcome> ComputerSkill::perform(deed::Wifi wifi, Announce announce) {
    const auto undo = co_await desktop_.devices->setWifi(wifi.on);
    if (!undo)
        co_return failed(undo.error(), localized("Questo computer non ha il Wi-Fi.",
                                                 "This computer has no Wi-Fi."));
    const QString told = wifi.on ? localized("Wi-Fi acceso.", "Wi-Fi on.")
                                 : localized("Wi-Fi spento.", "Wi-Fi off.");
    // Recorded only once the switch has worked; the way back is what the device gave for it.
    note(told, *undo);
    co_return io_.done(told, "wifi", announce);
}

Task<DeedOutcome> ComputerSkill::perform(deed::Bluetooth bluetooth, Announce announce) {
    const auto undo = co_await desktop_.devices->setBluetooth(bluetooth.on);
    if (!undo)
        co_return failed(undo.error(), localized("Questo computer non ha il Bluetooth.",
                                                 "This computer has no Bluetooth."));
    const QString told = bluetooth.on ? localized("Bluetooth acceso", "Bluetooth on")
                                      : localized("Bluetooth spento", "Bluetooth off");
    note(told, *undo);
    co_return io_.report({told, "checkmark"}, announce);
}

/// The user's own shortcut for it goes before the desktop's setting.
Task<DeedOutcome> ComputerSkill::perform(deed::Focus focus, Announce announce) {
    const auto shortcut = [](bool on) { return on ? "Vebo Focus On" : "Vebo Focus Off"; };
    // A plain lambda that hands the name over by value, so the running task needs nothing captured
    // here.
    const auto run = [shortcut](bool on) { return Shortcuts::run(shortcut(on)); };
    // The way back for the case with a shortcut: it runs the opposite one. The desktop's setting
    // below replaces it with its own.
    Result<WayBack> undo = [=] { return run(!focus.on); };
    // Only the shortcut for the wanted direction is looked for here. The opposite one is looked up
    // when undo runs, which fails if there is none. A shortcut that fails doesn't fall back to the
    // desktop's setting.
    if (!Shortcuts::names().contains(shortcut(focus.on)))
        undo = co_await desktop_.session->setDoNotDisturb(focus.on);
    else if (const auto done = co_await run(focus.on); !done)
        undo = std::unexpected(done.error());
    if (!undo)
        co_return failed(undo.error(),
                         localized("Questo desktop non ha la modalità «Non disturbare».",
                                   "This desktop has no “Do not disturb”."));
    const QString told = focus.on ? localized("Non disturbare acceso", "Do not disturb on")
                                  : localized("Non disturbare spento", "Do not disturb off");
    note(told, *undo);
    co_return io_.report({told, "checkmark"}, announce);
}

Task<DeedOutcome> ComputerSkill::perform(deed::SpeakingSpeed speed, Announce announce) {
    constexpr double usual = 190, oneStep = 25; // words per minute
    Settings &settings = Settings::shared();
    const double before = settings.speechRate();
    // Step 0 returns to 190 whatever the speed was. Other steps count from the current speed and
    // stop at the limits: 190 goes to 215, and 250 to 260 instead of 275.
    settings.setSpeechRate(speed.step == 0 ? usual
                                           : std::clamp(before + speed.step * oneStep, 150., 260.));
    const QString told = speed.step > 0 ? localized("Parlo più veloce.", "I'll speak faster.")
                         : speed.step < 0
                             ? localized("Parlo più piano.", "I'll speak more slowly.")
                             : localized("Parlo come al solito.", "I'll speak at my usual speed.");
    // Puts back the exact speed from before; the opposite step would miss it where a limit cut the
    // change short.
    note(told, [&settings, before] {
        settings.setSpeechRate(before);
        return ready(Result<>());
    });
    co_return io_.done(told, "speaker.wave.2.fill", announce);
}

std::expected<deed::RunShortcut, DeedOutcome> ComputerSkill::find(const deed::RunShortcut &wish,
                                                                  const QString & /*said*/) const {
    // A wish with identifiers has been matched before and passes unchanged, so calling this twice
    // does no harm.
    if (!wish.found.identifiers.isEmpty())
        return wish;
    const QStringList names = Shortcuts::names();
    // The match need not be exact, only reach 0.8. The result holds the file's real name, also as
    // its identifier; otherwise the error carries all names there are.
    if (const auto best = bestName(wish.name, names, 0.8))
        return deed::RunShortcut{names[*best], {{names[*best]}}};
    return std::unexpected(
        io_.missing(localized("Non trovo il comando rapido %1.", "I can't find the shortcut %1.")
                        .arg(wish.name),
                    names));
}

Task<DeedOutcome> ComputerSkill::perform(deed::RunShortcut wish, Announce announce) {
    // The wish may arrive unmatched, so it goes through find() here too; one that is matched
    // already comes straight back.
    const auto shortcut = find(wish, {});
    if (!shortcut)
        co_return shortcut.error();
    // Told before the run, which may take up to a minute.
    io_.confirm(localized("Eseguo %1.", "Running %1.").arg(shortcut->name), "bolt.fill", announce);
    if (const auto run = co_await Shortcuts::run(shortcut->name); !run)
        co_return failed(run.error());
    co_return DeedOutcome{"done: " + shortcut->name};
}

} // namespace vebo
