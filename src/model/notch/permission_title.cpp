/*
 * Gives the name of a permission for display, in Italian or English.
 */
#include "model/notch/permission_title.h"

#include "base/text.h"

namespace vebo {

QString title(PermissionKind kind) {
    switch (kind) {
    case PermissionKind::microphone:
        return localized("Microfono", "Microphone");
    case PermissionKind::speech:
        return localized("Riconoscimento vocale", "Speech Recognition");
    case PermissionKind::accessibility:
        return localized("Accessibilità", "Accessibility");
    case PermissionKind::calendars:
        return localized("Calendario", "Calendar");
    case PermissionKind::reminders:
        return localized("Promemoria", "Reminders");
    case PermissionKind::screen:
        return localized("Registrazione schermo", "Screen Recording");
    }
    // Getting here is undefined behaviour, so a new kind needs its own case above. Without a
    // default, the compiler can warn when one is missing.
    Q_UNREACHABLE();
}

} // namespace vebo
