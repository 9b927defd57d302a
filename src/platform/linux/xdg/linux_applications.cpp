/*
 * Finds programs through their .desktop files and starts programs, documents, settings pages and
 * terminals with them. The list is read from disk anew for each request, in a worker thread, and
 * nothing of it is kept here. What lasts is the set of watched folders, whose changes lead to
 * onChange so that a holder of an older list can ask again. Starting goes from the path of an
 * entry to its command and then to a detached process; an empty path stands for "none found" until
 * start turns it into an error.
 */
#include "platform/applications.h"

#include <QDirIterator>
#include <QFileSystemWatcher>
#include <QProcess>
#include <QSet>
#include <QStandardPaths>

#include "base/worker.h"
#include "platform/linux/dbus/dbus.h"
#include "platform/linux/xdg/default_application.h"
#include "platform/linux/xdg/desktop_entry.h"
#include "platform/linux/xdg/linux_applications.h"
#include "platform/linux/xdg/terminal.h"

namespace vebo {

namespace {

// The program's file name goes first among the keys, where hasDesktopEntry looks for it, so add
// other keys behind it.
AppEntry described(const DesktopEntry &entry) {
    // Keeps the language without the country: "de_AT" becomes "de".
    const QString own = QLocale().name().section('_', 0, 0);
    const QFileInfo program(entry.command().value(0));
    // completeBaseName drops just the last suffix, so org.kde.dolphin.desktop gives the window
    // class org.kde.dolphin.
    AppEntry app{.path = entry.path(),
                 .name = entry.value("Name", own),
                 .keys = {program.fileName()},
                 .categories = entry.list("Categories"),
                 .windowClasses = {QFileInfo(entry.path()).completeBaseName()},
                 .needsTerminal = entry.value("Terminal") == "true"};
    // Where several entries start the same program, each has a class of its own.
    const QString windowClass = entry.value("StartupWMClass");
    app.windowClasses += windowClass.isEmpty() ? program.fileName() : windowClass;
    for (const auto &[key, names] :
         {std::pair{"Name", &app.keys}, {"GenericName", &app.genericNames}}) {
        // Adds the names without a language, in Italian and in English to the one in the user's
        // language, so that a program is found by each of them.
        for (const char *language : {"", "it", "en"})
            *names += entry.value(key, language);
        names->removeAll(QString());
        // Keeps the first of equal names, so the order from above survives.
        names->removeDuplicates();
    }
    return app;
}

/// What the desktops call their pages, in the names of the files that open them.
QStringList settingsPages(const QString &page) {
    // Built once, on the first call, and only read afterwards, so several threads may use it. The
    // names of a page stand in the order in which they are tried, and a page that isn't here gives
    // an empty list.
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

// The names of files to look for, best first. "sound" has two names and four patterns, which makes
// eight files from gnome-sound-panel to xfce-pulseaudio-settings, followed by the eight programs
// that open the settings as a whole. An empty page leaves just those eight.
QStringList settingsPrograms(const QString &page) {
    QStringList all;
    for (const QString &name : settingsPages(page))
        for (const char *file :
             {"gnome-%1-panel", "kcm_%1", "cinnamon-settings-%1", "xfce-%1-settings"})
            all += QString(file).arg(name);
    return all + QStringList{"org.gnome.Settings",    "gnome-control-center", "systemsettings",
                             "kdesystemsettings",     "cinnamon-settings",    "matecc",
                             "xfce-settings-manager", "lxqt-config"};
}

/// The path of the desktop entry that opens this page of the desktop's settings, or all of them
/// where there is no such page; empty when this desktop has no settings program.
QString settingsEntry(const QString &page) {
    // Several desktops may be installed side by side, so a file that exists is passed over unless
    // it is meant for the running one.
    for (const QString &name : settingsPrograms(page)) {
        const QString path =
            QStandardPaths::locate(QStandardPaths::ApplicationsLocation, name + ".desktop");
        if (!path.isEmpty() && DesktopEntry(path).isForThisDesktop())
            return path;
    }
    return {};
}

// Reads the whole menu from disk, which is slow enough to belong in a thread.
QList<AppEntry> readEntries() {
    QList<AppEntry> all;
    const QString settings = settingsEntry({});
    // One program may be preferred for several types, hence a hash with many values for one path.
    QMultiHash<QString, QString> preferences;
    for (const char *type :
         {"x-scheme-handler/http", "x-scheme-handler/mailto", "text/plain", "inode/directory"})
        preferences.insert(preferredApplication(type), type);
    QSet<QString> seen; // the user's own entry replaces the system's of the same name
    // The user's folder comes first in this list, and the replacing by name depends on that order.
    for (const QString &folder :
         QStandardPaths::standardLocations(QStandardPaths::ApplicationsLocation)) {
        QDirIterator files(folder, {"*.desktop"}, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            const QString path = files.next();
            // An entry in a subfolder is named with dashes: kde/viewer.desktop has the id
            // kde-viewer.desktop and replaces a file of that name in a later folder.
            const QString id = path.sliced(folder.size() + 1).replace('/', '-');
            if (seen.contains(id))
                continue;
            // Noted before the entry is looked at, so a user's entry that is kept out of the menu
            // also hides the system's entry of the same id.
            seen += id;
            const DesktopEntry entry(path);
            if (!entry.isInMenu())
                continue;
            all += described(entry);
            all.last().preferredFor = preferences.values(path);
            if (path == settings) // of the many in that category, this is the one that is meant
                all.last().keys += {"impostazioni", "settings"};
        }
    }
    return all;
}

/// For a thread of its own, since it waits until the program has started.
Result<> start(const QString &path, const QUrl &document = {}) {
    if (path.isEmpty())
        return failure(Error::Code::notFound, {}, "no program for it");
    const DesktopEntry entry(path);
    const QStringList command = entry.command(document);
    QProcess process;
    process.setProgram(command.value(0));
    process.setArguments(command.mid(1));
    const QString folder = entry.value("Path");
    // Without a folder of its own the program starts in the user's home, or else it would inherit
    // Vebo's working directory.
    process.setWorkingDirectory(folder.isEmpty() ? QDir::homePath() : folder);
    // A detached process would otherwise go on writing to Vebo's own output.
    process.setStandardOutputFile(QProcess::nullDevice());
    process.setStandardErrorFile(QProcess::nullDevice());
    // The check for an empty command comes first, so nothing is started without a program's name.
    if (command.isEmpty() || !process.startDetached())
        return failure(Error::Code::notFound, {}, "can't start " + path);
    return {};
}

} // namespace

// Compares the file with the program and, whatever the case, with the window classes; the
// identifier must match a class exactly. Each call reads the whole menu again. The lambda copies
// both strings because it runs after this function has returned.
Task<bool> hasDesktopEntry(QString file, QString ownID) {
    return inThread([file, ownID] {
        return std::ranges::any_of(readEntries(), [&](const AppEntry &app) {
            return app.keys.value(0) == file ||
                   app.windowClasses.contains(file, Qt::CaseInsensitive) ||
                   (!ownID.isEmpty() && app.windowClasses.contains(ownID));
        });
    });
}

namespace {

/// The desktop entries in the "applications" folders of the system and the user.
class LinuxApplications : public Applications {
public:
    // The first watch fills entryFolders_ before any signal is connected, so starting up doesn't
    // count as a change. The watcher is a member, so the connection ends together with this
    // object.
    LinuxApplications() {
        watch();
        QObject::connect(&folders_, &QFileSystemWatcher::directoryChanged,
                         [this](const QString &path) {
                             // Must be asked before watch(), which replaces entryFolders_: a
                             // folder that has just been deleted would no longer be in it.
                             const bool heldEntries = entryFolders_.contains(path);
                             // watch() stands first so that it runs in any case and new subfolders
                             // get watched. A change in a folder that is watched merely in place
                             // of a missing one is news only when the folders of entries differ
                             // afterwards.
                             if ((watch() || heldEntries) && onChange)
                                 onChange();
                         });
    }

    Task<QList<AppEntry>> list() override { return inThread(readEntries); }

    // The member of the same name hides the free function, hence vebo::start.
    Task<Result<>> start(AppEntry application) override {
        return inThread([path = application.path] { return vebo::start(path); });
    }

    // Looking for the default program happens in the thread too; where it gives an empty path, the
    // result is notFound.
    Task<Result<>> open(QUrl document) override {
        return inThread([document] { return vebo::start(defaultApplication(document), document); });
    }

    // Asks the file manager over D-Bus to show the file. When the answer is notFound, the folder
    // that holds the file is opened like any document; other errors go back to the caller.
    Task<Result<>> reveal(QString file) override {
        const DBus::Object fileManager =
            DBus::named(QDBusConnection::sessionBus(), "org.freedesktop.FileManager1");
        const QStringList files(QUrl::fromLocalFile(file).toString(QUrl::FullyEncoded));
        const auto shown = co_await DBus::call(fileManager, "ShowItems", {files, QString()});
        if (!shown && shown.error().code == Error::Code::notFound)
            co_return co_await open(QUrl::fromLocalFile(QFileInfo(file).path()));
        if (!shown)
            co_return std::unexpected(shown.error());
        co_return Result<>();
    }

    // A page that has no entry opens the settings as a whole, since settingsEntry falls back to
    // them.
    Task<Result<>> openSettings(QString page) override {
        return inThread([page] { return vebo::start(settingsEntry(page)); });
    }

    Task<Result<>> openTerminal(QString folder, QStringList command) override {
        return startInTerminal(folder, command);
    }

private:
    /// Watches the folders of entries and, for one that is missing, the nearest above it. True when
    /// they are others than before.
    bool watch() {
        QStringList found, above;
        for (QString folder :
             QStandardPaths::standardLocations(QStandardPaths::ApplicationsLocation)) {
            if (QFileInfo(folder).isDir()) {
                found += folder;
                // The watcher doesn't look into subfolders, so each of them is watched by itself.
                QDirIterator inner(folder, QDir::Dirs | QDir::NoDotAndDotDot,
                                   QDirIterator::Subdirectories);
                while (inner.hasNext())
                    found += inner.next();
                continue;
            }
            // If ~/.local/share/applications is missing, ~/.local/share is watched, or what lies
            // above it. The climb ends at the root, which is its own parent.
            while (!QFileInfo(folder).isDir() && folder != QFileInfo(folder).path())
                folder = QFileInfo(folder).path();
            above += folder;
        }
        // Becomes true only when addPath has really added a folder. A folder that can't be watched
        // doesn't count, so the call of watch() below comes to an end.
        bool isNew = false;
        for (const QString &folder : found + above)
            if (!folders_.directories().contains(folder))
                isNew |= folders_.addPath(folder);
        // Compared before watch() calls itself, since the inner call sets entryFolders_ again and
        // would then see no difference.
        const bool hasChanged = std::exchange(entryFolders_, found) != found;
        // More may have been made in a folder before it was watched.
        return (isNew && watch()) || hasChanged;
    }

    // Also holds the folders above missing ones, which entryFolders_ leaves out.
    QFileSystemWatcher folders_;
    QStringList entryFolders_;
};

} // namespace
std::unique_ptr<Applications> Applications::ofSystem() {
    return std::make_unique<LinuxApplications>();
}

} // namespace vebo
