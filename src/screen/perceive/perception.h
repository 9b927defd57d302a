#pragma once

#include "screen/perceive/running_apps.h"
#include "screen/perceive/ui_scan.h"

namespace vebo {

/// Vebo's eyes, for all that works with the screen. Pictures come from `ScreenShot`.
struct Perception {
    Desktop &desktop;
    RunningApps apps;

    /// The controls of the front program, unless another one is given; nothing when there is none.
    /// A program that hangs or tells nothing has few controls or none.
    Task<std::optional<UIScan>> scan(QRectF display, QString question,
                                     std::optional<RunningApp> app = {});
    /// Where the element is now; nothing while it isn't shown.
    Task<std::optional<QRectF>> frame(UIElement element);

    /// All rows of text in just this window, or on the whole display.
    Task<Result<QString>> read(std::optional<AppWindow> window);
    /// For a brain: a line that names the front program and its largest window, then what can be
    /// read there, or on the whole display when it has no window worth reading; 1500 characters at
    /// most. Nothing when the screen can't be read.
    Task<std::optional<QString>> text();
};

} // namespace vebo
