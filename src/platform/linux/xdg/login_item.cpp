/*
 * Makes Vebo start at login by writing an autostart entry into the user's configuration folder,
 * and stops that by removing it. The entry holds the path of the running program.
 */
#include "platform/login_item.h"

#include <QCoreApplication>
#include <QDir>
#include <QStandardPaths>

#include "base/vebo_files.h"

namespace vebo {

/// As the Exec line of a desktop file wants it.
static QString quoted(QString path) {
    // The backslash must come first, or those put before the other characters would be doubled.
    for (const char *special : {"\\", "\"", "`", "$"})
        path.replace(special, QString("\\") + special);
    // The file's own escaping comes on top of the quoting: a$b becomes a\$b above and a\\$b here.
    // A doubled percent sign stands for a plain one.
    return '"' + path.replace("\\", "\\\\").replace("%", "%%") + '"';
}

Result<> setLoginItem(bool enabled) {
    const QDir folder(QStandardPaths::writableLocation(QStandardPaths::ConfigLocation) +
                      "/autostart");
    const QString path = folder.filePath("vebo.desktop");
    if (!enabled) {
        // An entry that is already gone counts as success.
        if (QFile::exists(path) && !QFile::remove(path))
            return failure(Error::Code::refused, {}, "can't remove " + path);
        return {};
    }
    folder.mkpath(".");
    const QString entry = "[Desktop Entry]\nType=Application\nName=Vebo\nExec=" +
                          quoted(QCoreApplication::applicationFilePath()) + "\n";
    return VeboFiles::write(entry.toUtf8(), path, VeboFiles::Mode::asBefore);
}

} // namespace vebo
