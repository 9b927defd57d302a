#pragma once

#include <functional>

#include "base/clock.h"
#include "platform/applications.h"
#include "platform/windows.h"

namespace vebo {

/// The installed programs by the names that people call them.
class AppCatalog {
public:
    AppCatalog(Clock &clock, Applications &applications);

    std::function<void()> onReload;

    /// Reads the programs anew in the background, then calls `onReload`. Happens by itself 5
    /// seconds after something was installed.
    void reload();
    const QList<AppEntry> &entries() const { return entries_; }

    /// "my calendar" finds the calendar program, whatever its name is; nothing when no program is
    /// called so. Of several that are called "editor" the one with a window goes first.
    std::optional<AppEntry> find(const QString &spoken, const QList<AppWindow> &windows = {}) const;

    /// Whether the window belongs to a program of this category, such as "WebBrowser".
    bool isOf(const AppWindow &window, const char *category) const;

    /// Names for the recogniser of speech, 150 at most.
    QStringList contextualNames() const;

private:
    Task<> read();
    std::optional<AppEntry> findNamed(const QString &spoken, const QList<AppWindow> &windows) const;

    Clock &clock_;
    Applications &applications_;
    QList<AppEntry> entries_;
    TaskSlot reading_;
    DelayedCall nextReload_;
};

} // namespace vebo
