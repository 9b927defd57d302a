#include "platform/app_icon.h"

#include "platform/linux/xdg/desktop_entry.h"

namespace vebo {

QIcon appIcon(const QString &desktopFile) {
    const QString name = DesktopEntry(desktopFile).value("Icon");
    return name.startsWith('/') ? QIcon(name) : QIcon::fromTheme(name);
}

} // namespace vebo
