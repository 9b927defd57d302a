#pragma once

#include <expected>

#include "model/deeds/computer.h"
#include "model/deeds/desktop.h"
#include "model/deeds/music.h"
#include "model/notch/toast.h"
#include "model/skill_io.h"
#include "platform/desktop.h"
#include "skills/desktop/app_catalog.h"

namespace vebo {

/// Commands to the desktop that need neither a brain nor a skill: applications, windows,
/// media keys, folders, the browser.
class LocalCommands {
public:
    LocalCommands(SkillIO &io, Desktop &desktop, const AppCatalog &catalog);

    /// Whether the program is installed, or is "this window".
    bool knows(const QString &app) const;
    /// Whether the program in front understands it.
    bool fits(const deed::Browser &deed) const;

    /// Which program is meant, or window. Or that there is none, which the user has been told.
    std::expected<deed::OpenApp, DeedOutcome> find(const deed::OpenApp &wish,
                                                   const QString &said) const;
    std::expected<deed::QuitApp, DeedOutcome> find(const deed::QuitApp &wish,
                                                   const QString &said) const;

    /// What to show of it; a toast without text is none. A failure has its sentence for the user.
    using Command = Task<Result<Toast>>;
    Command perform(const deed::OpenApp &deed);
    Command perform(const deed::SwitchToApp &deed);
    /// Asks the windows to close: one with unsaved work may object.
    Command perform(deed::QuitApp wish);
    Command perform(const deed::HideApp &deed);
    Command perform(const deed::OpenURL &deed);
    Command perform(const deed::WebSearch &deed);
    Command perform(const deed::YoutubeSearch &deed);
    Command perform(deed::Browser deed);
    Command perform(deed::Media deed);
    Command perform(deed::Window deed);
    Command perform(deed::SettingsPane deed);
    Command perform(deed::LockScreen deed);
    Command perform(deed::SleepDisplay deed);
    Command perform(const deed::OpenFolder &deed);
    Command perform(const deed::NewFolder &deed);
    Command perform(const deed::LastDownload &deed);
    Command perform(const deed::Screenshot &deed);

    /// When a program has just been opened, waits until its window is in front, for what is to be
    /// written there; 5 seconds at most.
    Task<> openedWindow();

private:
    struct Opened {
        AppEntry app;
        milliseconds patience; ///< uptime until which its window is waited for
    };
    using AppCommand = Command (*)(Desktop &, AppEntry);

    std::optional<AppEntry> program(const QString &name,
                                    const QList<AppWindow> &windows = {}) const;
    Result<deed::QuitApp> windowsMeant(const deed::QuitApp &wish) const;
    /// With windows, a program that has one is meant rather than another.
    Command with(const QString &name, AppCommand command, const QList<AppWindow> &windows);
    Command open(QString name, AppCommand command, QList<AppWindow> windows);
    Command seen(Command opening);
    Command searchFor(const QString &query, const char *address);

    SkillIO &io_;
    Clock &clock_ = io_.clock();
    Desktop &desktop_;
    const AppCatalog &catalog_;
    std::optional<Opened> opened_;
};

} // namespace vebo
