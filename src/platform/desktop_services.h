#pragma once

#include <QList>

namespace vebo {

/// What an ordinary desktop has and a bare one may lack.
enum class DesktopService {
    compositor, ///< mixes the transparent parts of windows with what lies beneath
    dbus,       ///< by which programs talk to each other
};

QList<DesktopService> missingServices();

} // namespace vebo
