#include "screen/perceive/running_apps.h"

#include <QFileInfo>

#include "platform/desktop.h"

namespace vebo {

RunningApps::RunningApps(Desktop &desktop, Installed installed)
    : desktop_(desktop)
    , installed_(std::move(installed)) {}

std::optional<RunningApp> RunningApps::front() const {
    const QList<AppWindow> all = desktop_.windows->list();
    const auto window = std::ranges::find_if(all, &AppWindow::isVisible);
    return window == all.end() ? std::nullopt : std::optional(owner(*window, all));
}

std::optional<RunningApp> RunningApps::withID(const QString &id) const {
    const QList<AppWindow> all = desktop_.windows->list();
    for (const AppWindow &window : all)
        if (RunningApp app = owner(window, all); window.isVisible && app.id == id)
            return app;
    return std::nullopt;
}

RunningApp RunningApps::owner(const AppWindow &window, const QList<AppWindow> &all) const {
    RunningApp app{.name = window.classes.value(window.classes.size() - 1), .windows = {window}};
    for (const AppWindow &other : all)
        if (other.isVisible && other.id != window.id && isOfSameProgram(window, other))
            app.windows += other;
    const QList<AppEntry> entries = installed_();
    const auto entry =
        std::ranges::find_if(entries, [&](const AppEntry &one) { return isWindowOf(window, one); });
    if (entry != entries.end()) {
        app.name = entry->name;
        app.id = QFileInfo(entry->path).completeBaseName();
        app.categories = entry->categories;
    }
    return app;
}

} // namespace vebo
