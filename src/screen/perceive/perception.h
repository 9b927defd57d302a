#pragma once

#include "screen/perceive/screen_text_reader.h"
#include "screen/perceive/ui_scanner.h"

namespace vebo {

/// Vebo's eyes, for all that works with the screen. Pictures come from `ScreenShot`.
struct Perception {
    Desktop &desktop;
    RunningApps apps;
    ScreenTextReader reader{desktop, apps};
    UIScanner scanner{desktop, apps};
};

} // namespace vebo
