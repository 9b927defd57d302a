/*
 * Checks the local brain before its first use and finds a program's name by its window class. An
 * ID no entry lists comes back unchanged.
 */
#include "assistant/brains/stealth_link.h"

#include "skills/desktop/app_catalog.h"

namespace vebo {

Task<> StealthLink::prepareBrain() {
    if (!brains_.local.isReady())
        co_await brains_.checkLocal();
}

QString StealthLink::programName(const QString &programID) const {
    for (const AppEntry &app : apps_.entries())
        if (app.windowClasses.contains(programID, Qt::CaseInsensitive))
            return app.name;
    return programID;
}

} // namespace vebo
