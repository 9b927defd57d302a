/*
 * Keeps the icon for a path, looked up when the path changes, so that painting need not search
 * again.
 */
#include "ui/kit/app_icon.h"

#include "platform/app_icon.h"

namespace vebo {

void AppIcon::setPath(const QString &path) {
    if (path == path_)
        return;
    path_ = path;
    icon_ = appIcon(path);
    update();
}

void AppIcon::paint(QPainter *painter) {
    icon_.paint(painter, boundingRect().toAlignedRect());
}

} // namespace vebo
