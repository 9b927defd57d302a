#pragma once

#include "base/clock.h"
#include "language/intent.h"
#include "model/notch/toast.h"
#include "platform/desktop.h"
#include "skills/desktop/app_catalog.h"

namespace vebo {

enum class LocalOutcome {
    handled,  ///< done or under way; what came of it is shown
    notLocal, ///< for somebody else
    notFound, ///< it named an application that isn't installed
};

/// Commands to the desktop that need neither a brain nor a skill: applications, windows, volume,
/// media keys, folders, the browser.
class LocalCommands {
public:
    /// Who does the rest. Every text that is shown can be spoken.
    struct Callbacks {
        std::function<void(const Toast &)> show;
        std::function<void(const QString &)> playMusic;
        std::function<void(std::optional<MusicMood>)> playMix;
        /// Error::Code::notFound: there is no player.
        std::function<Task<Result<>>(MediaKey)> pressMediaKey;
    };

    LocalCommands(Clock &clock, Desktop &desktop, const AppCatalog &catalog, Callbacks callbacks);

    /// Never waits: a command that takes a moment goes on by itself.
    LocalOutcome perform(const Intent &intent);

    /// When a program has just been opened, waits until its window is in front, for what is to be
    /// written there; 5 seconds at most.
    Task<> openedWindow();

private:
    struct Commands;
    struct Opened {
        AppEntry app;
        milliseconds patience; ///< uptime until which its window is waited for
    };

    Task<> finish(Task<Result<Toast>> command);
    /// A toast without text is none.
    void show(const Result<Toast> &outcome);

    Clock &clock_;
    Desktop &desktop_;
    const AppCatalog &catalog_;
    Callbacks callbacks_;
    std::optional<Opened> opened_;
    TaskGroup running_;
};

} // namespace vebo
