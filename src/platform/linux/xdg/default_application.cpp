#include "platform/linux/xdg/default_application.h"

#include <QDirIterator>
#include <QMimeDatabase>
#include <QStandardPaths>

#include "platform/linux/xdg/desktop_entry.h"

namespace vebo {

namespace {

using Location = QStandardPaths::StandardLocation;

/// "text/html", or "x-scheme-handler/https" for what isn't a file, then what it is more generally.
QStringList types(const QUrl &document) {
    if (!document.isLocalFile())
        return {"x-scheme-handler/" + document.scheme()};
    if (QFileInfo(document.toLocalFile()).isDir())
        return {"inode/directory"};
    const QMimeType type = QMimeDatabase().mimeTypeForFile(document.toLocalFile());
    return QStringList(type.name()) + type.allAncestors();
}

/// The lists of preferences, the most important one first.
QStringList preferenceFiles() {
    QStringList names;
    for (const QString &desktop : qEnvironmentVariable("XDG_CURRENT_DESKTOP").toLower().split(':'))
        names += desktop + "-mimeapps.list";
    names += "mimeapps.list";
    QStringList files;
    for (const Location location :
         {Location::GenericConfigLocation, Location::ApplicationsLocation})
        for (const QString &folder : QStandardPaths::standardLocations(location))
            for (const QString &name : names)
                files += folder + '/' + name;
    return files;
}

QString anyThatOpens(const QString &type) {
    for (const QString &folder :
         QStandardPaths::standardLocations(Location::ApplicationsLocation)) {
        QDirIterator files(folder, {"*.desktop"}, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            const DesktopEntry entry(files.next());
            if (entry.list("MimeType").contains(type) && entry.value("Hidden") != "true")
                return entry.path();
        }
    }
    return {};
}

} // namespace

QString preferredApplication(const QString &type) {
    for (const QString &file : preferenceFiles())
        for (const char *group : {"Default Applications", "Added Associations"})
            for (const QString &id : DesktopEntry(file, group).list(type))
                if (const QString path = QStandardPaths::locate(Location::ApplicationsLocation, id);
                    !path.isEmpty())
                    return path;
    return {};
}

QString defaultApplication(const QUrl &document) {
    for (const QString &type : types(document)) {
        for (const auto &find : {preferredApplication, anyThatOpens})
            if (const QString path = find(type); !path.isEmpty())
                return path;
    }
    return {};
}

} // namespace vebo
