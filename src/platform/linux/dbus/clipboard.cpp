#include "platform/clipboard.h"

#include <QClipboard>
#include <QGuiApplication>

#include "platform/desktop_limits.h"
#include "platform/linux/dbus/klipper.h"

namespace vebo {

void copyText(const QString &text) {
    QGuiApplication::clipboard()->setText(text);
    if (DesktopLimits::allows(DesktopLimits::Ability::clipboard))
        return;
    // Plasma takes no notice of that, but its clipboard history takes text from anybody.
    Klipper::setText(text);
}

} // namespace vebo
