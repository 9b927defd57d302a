#pragma once

#include "screen/perceive/running_apps.h"
#include "screen/perceive/screen_look.h"

/// Whether the user has to be asked before a button is pressed. What they order is pressed, and so
/// is what is known to do no harm.
namespace vebo::PressRisk {

enum class Need {
    likely,   ///< the user's words seem to want it: asked only when a second opinion says no
    unlikely, ///< asked unless a second opinion says yes
    yes,
    confirm, ///< it can't be taken back
};

/// What is known of the place where the button stands.
struct Place {
    QString words; ///< that are said there, but for the names of controls: a line each
    bool isDialog = false;
    bool canUndo = false;   ///< there a text or the like is edited, which its program takes back
    bool hasDigits = false; ///< as keys, with signs and letters among them
    QString near = {};      ///< the words around the button, the nearest first

    /// Without the questions that other buttons answer than this one.
    static Place of(const RunningApp &app, const ScreenLook &look, const QString &button = {},
                    const std::optional<UIControl> &control = {});
};

/// The same for a button, an item of a menu and whatever a key presses.
Need need(const QString &button, const Place &place, const QString &said);

/// Where something has no name, such as a mere picture
inline constexpr Text pressingUnnamed{"premere qualcosa di cui non leggo il nome",
                                      "press something whose name I can't read"};

/// "Next", or a digit; to send or to pay something twice is another thing.
bool mayBeRepeated(const QString &button, const Place &place);
/// "Cancel": it leaves all as it is.
bool backsOut(const QString &button);
/// Whether its words speak of something that can't be taken back.
bool isFinal(const QString &name);
/// The same, and not merely of a message.
bool endsSomething(const QString &name);

} // namespace vebo::PressRisk
