#pragma once

#include "screen/perceive/running_apps.h"

namespace vebo {

/// Reads the words in the front program's largest window, or on the whole display when it has none
/// worth reading.
class ScreenTextReader {
public:
    ScreenTextReader(Desktop &desktop, const RunningApps &apps);

    struct Capture {
        QString app;
        QString window; ///< its title
        QString text;   ///< for a brain: a line that names both, then 1500 characters at most
    };
    Task<Result<Capture>> capture();
    /// For a program that was noted earlier.
    Task<Result<Capture>> capture(std::optional<RunningApp> app);
    /// The text alone; nothing when the screen can't be read.
    Task<std::optional<QString>> context();
    /// All rows of just this window, or of the whole display.
    Task<Result<QString>> read(std::optional<AppWindow> window);

private:
    Desktop &desktop_;
    const RunningApps &apps_;
};

} // namespace vebo
