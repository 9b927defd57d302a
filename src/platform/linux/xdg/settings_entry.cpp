/*
 * Finds the desktop entry that opens a page of the settings. The page becomes a list of names,
 * these become names of files, and the first file that is installed and meant for the running
 * desktop wins.
 */
#include "platform/linux/xdg/settings_entry.h"

#include <QStandardPaths>

#include "platform/linux/xdg/desktop_entry.h"

namespace vebo {

namespace {

/// What the desktops call their pages, in the names of the files that open them.
QStringList names(const QString &page) {
    // Names from different desktops stand together, in the order in which they are tried. The
    // table is built on the first call and not changed afterwards.
    static const QHash<QString, QStringList> all{
        {"wifi", {"wifi", "networkmanagement", "network"}},
        {"bluetooth", {"bluetooth"}},
        {"network", {"network", "networkmanagement"}},
        {"notifications", {"notifications"}},
        {"sound", {"sound", "pulseaudio"}},
        {"focus", {"notifications"}},
        {"general", {"info-overview", "about-distro", "info"}},
        {"appearance", {"background", "lookandfeel", "themes", "ui"}},
        {"accessibility", {"universal-access", "access"}},
        {"privacy", {"privacy", "screen", "screenlocker"}},
        {"displays", {"display", "kscreen"}},
        {"wallpaper", {"background", "backgrounds", "wallpaper"}},
        {"battery", {"power", "powerdevilprofilesconfig"}},
        {"keyboard", {"keyboard"}},
        {"mouse", {"mouse"}},
        {"trackpad", {"touchpad", "mouse"}},
        {"printers", {"printers", "printer_manager"}},
        {"users", {"user-accounts", "users"}},
        {"date", {"datetime", "clock", "calendar"}},
    };
    return all.value(page);
}

// For "displays" this gives gnome-display-panel, kcm_display and so on, then the same four
// patterns with kscreen.
QStringList candidates(const QString &page) {
    QStringList all;
    for (const QString &name : names(page))
        for (const char *file :
             {"gnome-%1-panel", "kcm_%1", "cinnamon-settings-%1", "xfce-%1-settings"})
            all += QString(file).arg(name);
    // The programs for the settings as a whole must stay at the end, or they would win over the
    // page that was asked for. An unknown or empty page leaves them alone in the list.
    return all + QStringList{"org.gnome.Settings",    "gnome-control-center", "systemsettings",
                             "kdesystemsettings",     "cinnamon-settings",    "matecc",
                             "xfce-settings-manager", "lxqt-config"};
}

} // namespace

QString settingsEntry(const QString &page) {
    for (const QString &name : candidates(page)) {
        const QString path =
            QStandardPaths::locate(QStandardPaths::ApplicationsLocation, name + ".desktop");
        // An installed file isn't enough, since it may belong to another desktop than the one that
        // runs.
        if (!path.isEmpty() && DesktopEntry(path).isForThisDesktop())
            return path;
    }
    return {};
}

} // namespace vebo
