#pragma once

#include "platform/applications.h"
#include "platform/windows.h"

namespace vebo {

struct Desktop;

/// A program that has a window on the screen.
struct RunningApp {
    QString name;             ///< as the desktop's menu shows it, or else as its windows are known
    QString id;               ///< of its desktop entry, such as "org.xfce.mousepad"; may be empty
    QStringList categories;   ///< of that entry
    QList<AppWindow> windows; ///< those that are visible, from the front backwards; never empty

    const AppWindow &frontWindow() const { return windows.first(); }
    /// Of the window in front, or else the program's name
    QString title() const { return frontWindow().title.isEmpty() ? name : frontWindow().title; }
    bool isAnyOf(const QStringList &wantedCategories) const;
};

/// Which program is where. Vebo itself is never among them.
class RunningApps {
public:
    using Installed = std::function<QList<AppEntry>()>;
    RunningApps(Desktop &desktop, Installed installed)
        : desktop_(desktop)
        , installed_(std::move(installed)) {}

    /// The one in which the user works, also while the notch has the keyboard.
    std::optional<RunningApp> front() const;
    std::optional<RunningApp> withID(const QString &id) const;
    /// The one that gets the keys, and the one that gets a click there: also a panel or the
    /// desktop.
    std::optional<RunningApp> active() const;
    std::optional<RunningApp> at(QPointF point) const;

    /// The installed program of just this name, whatever its case and accents.
    std::optional<AppEntry> installed(const QString &name) const;
    /// As it will be known once it has a window.
    static RunningApp started(const AppEntry &entry);

private:
    RunningApp owner(const AppWindow &window, const QList<AppWindow> &all) const;

    Desktop &desktop_;
    Installed installed_;
};

} // namespace vebo
