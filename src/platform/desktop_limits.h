#pragma once

#include "base/error.h"

/// What this desktop allows. X11 allows everything. On Wayland, where Vebo runs through XWayland,
/// the same calls succeed and do nothing, so callers ask here first. Tests have `PlayedWayland`.
namespace vebo::DesktopLimits {

enum class Ability {
    otherWindows,  ///< list, raise, arrange and close the windows of all programs
    pressKeys,     ///< in the program that is in front now; one that uses XWayland takes them
    clipboard,     ///< use it now; Plasma shares more than text only while pressKeys holds
    selection,     ///< read what is marked in the program that is in front now
    watchKeys,     ///< notice keys that go to other programs: a held chord, Escape
    readScreen,    ///< take its pixels without asking the desktop for a picture
    controlFrames, ///< know from accessibility where controls are on the screen
    trace,         ///< follow the user's pointer, and draw with it
    operate,       ///< work other programs with mouse and keyboard, and notice the user taking over
};

bool allows(Ability ability);

/// Fails with `refusal` where it isn't allowed: `CO_TRY(DesktopLimits::require(Ability::trace))`.
Result<> require(Ability ability);

/// Error::Code::refused, with the sentence that tells the user why.
std::unexpected<Error> refusal(Ability ability);

bool isWayland();

/// By its name in XDG_CURRENT_DESKTOP: "GNOME", "KDE", "XFCE".
bool isDesktop(const char *name);

} // namespace vebo::DesktopLimits
