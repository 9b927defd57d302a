#include "platform/clipboard.h"

#include <QClipboard>
#include <QDBusConnection>
#include <QDBusMessage>
#include <QGuiApplication>

#include "platform/desktop_limits.h"

namespace vebo {

void copyText(const QString &text) {
    QGuiApplication::clipboard()->setText(text);
    if (DesktopLimits::allows(DesktopLimits::Ability::clipboard))
        return;
    // Plasma takes no notice of that, but its clipboard history takes text from anybody.
    QDBusConnection::sessionBus().send(QDBusMessage::createMethodCall("org.kde.klipper", "/klipper",
                                                                      "org.kde.klipper.klipper",
                                                                      "setClipboardContents")
                                       << text);
}

} // namespace vebo
