/*
 * Tells which program a window belongs to, by class names or process ID.
 */
#include "platform/windows.h"

#include "platform/applications.h"

namespace vebo {

bool isWindowOf(const AppWindow &window, const AppEntry &app) {
    return std::ranges::any_of(window.classes, [&](const QString &name) {
        return app.windowClasses.contains(name, Qt::CaseInsensitive);
    });
}

bool isOfSameProgram(const AppWindow &one, const AppWindow &other) {
    // Two IDs of 0 are merely unknown, so then the classes decide.
    return one.processID == other.processID && (one.processID || one.classes == other.classes);
}

} // namespace vebo
