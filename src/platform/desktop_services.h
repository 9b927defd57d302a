#pragma once

#include <QList>

#include "base/clock.h"

namespace vebo {

/// What an ordinary desktop has and a bare one may lack.
enum class DesktopService {
    compositor, ///< mixes the transparent parts of windows with what lies beneath
    dbus,       ///< by which programs talk to each other
    keyStore,   ///< for secrets; not named where there is no D-Bus, which it needs
    sound,
};

Task<QList<DesktopService>> missingServices(Clock &clock);

} // namespace vebo
