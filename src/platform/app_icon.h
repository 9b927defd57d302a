#pragma once

#include <QIcon>

namespace vebo {

/// The icon of an installed application, known by the path of its desktop file; a null one when it
/// has none.
QIcon appIcon(const QString &desktopFile);

} // namespace vebo
