/*
 * Judges a path by two signs, either of which is enough: the ending of its name, and the type that
 * Qt's MIME database finds for the file.
 */
#include "base/program_file.h"

#include <QFileInfo>
#include <QMimeDatabase>

namespace vebo {

bool isProgramFile(const QString &path) {
    static const QStringList endings{
        "apk", "appimage", "bat", "cmd", "com", "deb", "desktop", "exe", "flatpak", "flatpakref",
        "jar", "jnlp",     "lnk", "msi", "ps1", "rpm", "run",     "scr", "snap",    "vbs"};
    // A file without a known ending is opened by what it holds. Scripts count as executables.
    static const QStringList types{"application/x-executable",
                                   "application/x-sharedlib",
                                   "application/x-desktop",
                                   "application/x-ms-dos-executable",
                                   "application/vnd.microsoft.portable-executable",
                                   "application/x-java-archive",
                                   "application/x-java-jnlp-file",
                                   "application/x-ms-shortcut"};
    const QFileInfo file(path);
    // Must come before the look at the ending, or a folder named "tools.run" would count as a
    // program.
    if (file.isDir())
        return false;
    const QMimeType type = QMimeDatabase().mimeTypeForFile(file);
    // suffix() is what follows the last dot, so "Setup.1.EXE" gives "EXE", which matches "exe"
    // here. inherits() holds for the named type itself too.
    return endings.contains(file.suffix(), Qt::CaseInsensitive) ||
           std::ranges::any_of(types, [&](const QString &name) { return type.inherits(name); });
}

} // namespace vebo
