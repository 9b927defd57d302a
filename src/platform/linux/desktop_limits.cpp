/*
 * Tells what the desktop lets this program do, and words the refusal where it doesn't. Outside
 * Wayland allows says yes to everything; on Wayland it decides by ability. require turns a no into
 * an error with a sentence for the user, taken from reason. Nothing is kept between calls, so an
 * answer can change with the window in front.
 */
#include "platform/desktop_limits.h"

#include "base/text.h"
#include "platform/linux/x11/x11.h"

namespace vebo::DesktopLimits {

// The switch has no default, which lets a compiler warn of an ability that has no sentence here.
static Text reason(Ability ability) {
    switch (ability) {
    case Ability::otherWindows:
        return {"Wayland non mi lascia raggiungere le finestre degli altri programmi.",
                "Wayland doesn't let me reach other programs' windows."};
    case Ability::pressKeys:
        return {"Wayland non mi lascia premere tasti in quel programma.",
                "Wayland doesn't let me press keys in that program."};
    case Ability::clipboard:
        return {"Qui Wayland non mi lascia usare gli appunti.",
                "Wayland doesn't let me use the clipboard here."};
    case Ability::selection:
        return {"Wayland non mi lascia leggere cosa è selezionato in quel programma.",
                "Wayland doesn't let me read what is selected in that program."};
    case Ability::watchKeys:
        return {"Wayland non mi lascia vedere quali tasti tieni premuti.",
                "Wayland doesn't let me see which keys you hold."};
    case Ability::readScreen:
        return {"Questo desktop non mi lascia vedere lo schermo.",
                "This desktop doesn't let me see the screen."};
    case Ability::controlFrames:
        return {"Wayland non mi dice dove sono i controlli degli altri programmi.",
                "Wayland doesn't tell me where other programs' controls are."};
    case Ability::trace:
        return {"Wayland non mi lascia usare la penna sopra gli altri programmi.",
                "Wayland doesn't let me use the pen over other programs."};
    case Ability::operate:
        return {"Su Wayland non posso farlo io: non mi accorgerei se riprendi il mouse.",
                "On Wayland I can't do it for you: I wouldn't see you take the mouse."};
    }
}

bool allows(Ability ability) {
    if (!isWayland())
        return true;
    switch (ability) {
    case Ability::pressKeys:
        // While a program of Wayland's own is in front, the X server knows of no active window.
        return X11::activeWindow() != XCB_NONE;
    case Ability::clipboard:
    case Ability::selection:
        // On Plasma these two go only where key presses do. With a program of Wayland's own in
        // front, pressKeys is refused there and so is the clipboard; on GNOME the clipboard is
        // allowed whatever is in front.
        return !isDesktop("KDE") || allows(Ability::pressKeys);
    // An ability not named above is refused on Wayland, and so is a new one until it gets a case.
    default:
        return false;
    }
}

Result<> require(Ability ability) {
    if (!allows(ability))
        return refusal(ability);
    return {};
}

std::unexpected<Error> refusal(Ability ability) {
    return failure(Error::Code::refused, localized(reason(ability)), "not allowed on Wayland");
}

bool isWayland() {
    // A variable that is set but empty counts as no Wayland.
    return !qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY");
}

bool isDesktop(const char *name) {
    // The variable is a list such as "ubuntu:GNOME". Whole entries are compared, and case counts:
    // "GNOME" is found there, "gnome" is not.
    return qgetenv("XDG_CURRENT_DESKTOP").split(':').contains(name);
}

} // namespace vebo::DesktopLimits
