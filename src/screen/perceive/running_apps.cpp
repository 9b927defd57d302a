#include "screen/perceive/running_apps.h"

#include <QFileInfo>
#include <QRegularExpression>

#include "base/characters.h"
#include "base/stable_sort.h"
#include "base/text.h"
#include "language/text_normalizer.h"
#include "platform/desktop.h"
#include "platform/desktop_limits.h"

namespace vebo {

namespace {

QString idOf(const AppEntry &entry) {
    return QFileInfo(entry.path).completeBaseName();
}

/// Of several entries for one program, its main one has the shortest identifier: "thunar" beside
/// "thunar-bulk-rename". It comes first.
QList<AppEntry> fitting(QList<AppEntry> entries,
                        const std::function<bool(const AppEntry &)> &fits) {
    entries.removeIf(std::not_fn(fits));
    stableSort(entries, [](const AppEntry &entry) { return idOf(entry).size(); });
    return entries;
}

/// A program chooses it, and models read it in quotation marks.
QString plainName(QString name) {
    constexpr qsizetype longest = 40;
    static const QRegularExpression quotes("[\"«»“”]");
    return shortened(name.remove(quotes).simplified(), longest);
}

} // namespace

bool RunningApp::isAnyOf(const QStringList &wantedCategories) const {
    return std::ranges::any_of(wantedCategories,
                               [this](const QString &one) { return categories.contains(one); });
}

std::optional<RunningApp> RunningApps::front() const {
    if (!DesktopLimits::allows(DesktopLimits::Ability::pressKeys))
        return std::nullopt; // it is one of Wayland's own, and those that are listed lie behind it
    const QList<AppWindow> all = desktop_.windows->list();
    const auto window = std::ranges::find_if(all, &AppWindow::isVisible);
    return window == all.end() ? std::nullopt : std::optional(owner(*window, all));
}

std::optional<RunningApp> RunningApps::withID(const QString &id) const {
    const QList<AppWindow> all = desktop_.windows->list();
    for (const AppWindow &window : all)
        if (RunningApp app = owner(window, all); window.isVisible && !id.isEmpty() && app.id == id)
            return app;
    return std::nullopt;
}

std::optional<RunningApp> RunningApps::active() const {
    const auto window = desktop_.windows->active();
    return window ? std::optional(owner(*window, desktop_.windows->list())) : std::nullopt;
}

std::optional<RunningApp> RunningApps::at(QPointF point) const {
    const auto window = desktop_.windows->at(point);
    return window ? std::optional(owner(*window, desktop_.windows->list())) : std::nullopt;
}

std::optional<AppEntry> RunningApps::installed(const QString &name) const {
    const auto isIt = [wanted = TextNormalizer::compact(name)](const QString &one) {
        return !wanted.isEmpty() && TextNormalizer::compact(one) == wanted;
    };
    const QList<AppEntry> found =
        fitting(installed_(), [&](const AppEntry &one) { return isIt(one.name); }) +
        fitting(installed_(),
                [&](const AppEntry &one) { return std::ranges::any_of(one.keys, isIt); });
    return found.isEmpty() ? std::nullopt : std::optional(found.first());
}

RunningApp RunningApps::started(const AppEntry &entry) {
    return {.name = entry.name, .id = idOf(entry), .categories = entry.categories, .windows = {{}}};
}

RunningApp RunningApps::owner(const AppWindow &window, const QList<AppWindow> &all) const {
    RunningApp app{.name = window.classes.value(window.classes.size() - 1), .windows = {window}};
    for (const AppWindow &other : all)
        if (other.isVisible && other.id != window.id && isOfSameProgram(window, other))
            app.windows += other;
    // Either class may be the telling one: a browser's own applications differ by the first. A
    // dialog may have one that no entry knows.
    QList<AppEntry> entries;
    for (const AppWindow &known : app.windows) {
        for (const QString &name : known.classes)
            entries += fitting(installed_(), [&](const AppEntry &one) {
                return one.windowClasses.contains(name, Qt::CaseInsensitive);
            });
        if (!entries.isEmpty())
            break;
    }
    for (const AppEntry &entry : entries)
        app.categories += entry.categories;
    if (!entries.isEmpty()) {
        app.name = entries.first().name;
        app.id = idOf(entries.first());
    }
    if (app.name.isEmpty())
        app.name = window.title;
    app.name = plainName(app.name);
    if (app.name.isEmpty()) // as the small window that has the keyboard when no other does
        app.name = localized("un programma senza nome", "a program without a name");
    return app;
}

} // namespace vebo
