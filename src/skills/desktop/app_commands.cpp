/*
 * Opens, switches to and hides a program by way of its windows. The windows on the desktop's list
 * that belong to the program decide what happens: one is activated, or the program is started. An
 * empty list may also mean that the desktop doesn't show other programs' windows, which is asked
 * separately.
 */
#include "skills/desktop/app_commands.h"

#include "base/text.h"
#include "platform/desktop_limits.h"
#include "skills/desktop/failure_text.h"

namespace vebo::AppCommands {

namespace {

using DesktopLimits::Ability;

QList<AppWindow> windowsOf(const Desktop &desktop, const AppEntry &app) {
    QList<AppWindow> windows = desktop.windows->list();
    windows.removeIf([&](const AppWindow &window) { return !isWindowOf(window, app); });
    return windows;
}

Toast toast(const Text &label, const AppEntry &app) {
    return {localized(label).arg(app.name), "checkmark", app.path};
}

} // namespace

Result<QList<AppWindow>> openWindows(const Desktop &desktop, const AppEntry &app) {
    const auto windows = windowsOf(desktop, app);
    if (!windows.isEmpty())
        return windows;
    // Without this ability an empty list proves nothing, so the answer is a refusal and not "no
    // open window".
    if (!DesktopLimits::allows(Ability::otherWindows))
        return DesktopLimits::refusal(Ability::otherWindows);
    return failure(Error::Code::notFound,
                   localized("%1 non ha finestre aperte.", "%1 has no open window.").arg(app.name));
}

Task<Result<Toast>> open(Desktop &desktop, AppEntry app) {
    const auto windows = windowsOf(desktop, app);
    if (windows.isEmpty())
        CO_TRY(explained(co_await desktop.applications->start(app),
                         localized("%1 non parte.", "%1 doesn't start.").arg(app.name)));
    else
        CO_TRY(explained(co_await desktop.windows->activate(windows.first().id)));
    co_return toast({"Apro %1", "Opening %1"}, app);
}

Task<Result<Toast>> switchTo(Desktop &desktop, AppEntry app) {
    // A window that is seen settles it; otherwise open() would start a program that may be running
    // already.
    if (windowsOf(desktop, app).isEmpty())
        CO_TRY(DesktopLimits::require(Ability::otherWindows));
    co_return co_await open(desktop, app);
}

Task<Result<Toast>> hide(Desktop &desktop, AppEntry app) {
    const auto windows = CO_TRY(openWindows(desktop, app));
    // The first window that fails ends it with an error; those before it stay minimized.
    for (const AppWindow &window : windows)
        CO_TRY(explained(co_await desktop.windows->arrange(window.id, WindowAction::minimize)));
    co_return toast({"%1 nascosta", "%1 hidden"}, app);
}

} // namespace vebo::AppCommands
