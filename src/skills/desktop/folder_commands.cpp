/*
 * Opens the user's folders, makes a new one on the desktop, shows the latest finished download and
 * saves pictures of the screen. A lookup turns a kind of folder into its label and path, and the
 * commands start from that. They are coroutines that end early with an error or finish with a
 * toast, which carries the path of what was opened, made or shown.
 */
#include "skills/desktop/folder_commands.h"

#include <QDir>
#include <QStandardPaths>

#include "base/text.h"
#include "base/worker.h"
#include "language/text_normalizer.h"
#include "skills/desktop/failure_text.h"
#include "skills/desktop/note_file.h"
#include "skills/free_path.h"

namespace vebo::FolderCommands {

namespace {

using Location = QStandardPaths::StandardLocation;

struct Folder {
    QString name; ///< in the user's language
    QString path;
};

// The path may be empty: the cloud has none here, and a location that the system doesn't know
// gives none either. Whoever uses it has to allow for that, as open() does with isDir().
Folder find(FolderKind kind) {
    const auto at = [](const Text &label, Location location) {
        return Folder{localized(label), QStandardPaths::standardLocations(location).value(0)};
    };
    switch (kind) {
    case FolderKind::downloads:
        return at({"Download", "Downloads"}, Location::DownloadLocation);
    case FolderKind::documents:
        return at({"Documenti", "Documents"}, Location::DocumentsLocation);
    case FolderKind::desktop:
        return at({"Scrivania", "Desktop"}, Location::DesktopLocation);
    case FolderKind::cloud:
        return {"Cloud", {}};
    case FolderKind::pictures:
        return at({"Immagini", "Pictures"}, Location::PicturesLocation);
    case FolderKind::music:
        return at({"Musica", "Music"}, Location::MusicLocation);
    case FolderKind::applications:
        // The list begins with the user's own directory and goes on to the shared ones, so the
        // last is one for the whole system.
        return {localized("Applicazioni", "Applications"),
                QStandardPaths::standardLocations(Location::ApplicationsLocation).last()};
    case FolderKind::home:
        return at({"Home", "Home"}, Location::HomeLocation);
    case FolderKind::notes:
        return {localized("le tue note", "your notes"), notesFolder()};
    }
}

/// Browsers write into a file with such an ending, often beside an empty one with the final name.
QString newestDownload(const QString &folder) {
    // Sorted by time, newest first, so the first file that passes is the answer.
    const QFileInfoList files = QDir(folder).entryInfoList(QDir::Files, QDir::Time);
    for (const QFileInfo &file : files) {
        static const QStringList unfinished{"part", "crdownload", "download", "tmp"};
        // With “a.pdf” and “a.pdf.part” side by side, the first is skipped because of its
        // neighbour and the second because of its ending.
        const bool isWritten = QFileInfo::exists(file.filePath() + ".part");
        if (!isWritten && !unfinished.contains(file.suffix().toLower()))
            return file.filePath();
    }
    return {};
}

} // namespace

// The key is the last part of the path, so a folder is found by its name on the disk and not by
// the label that find() gives it. A kind that points to the home directory itself is left out, or
// the name of the home directory would stand for downloads or music. If two kinds share a name,
// the later one in the list wins.
QMap<QString, FolderKind> byName() {
    using enum FolderKind;
    QMap<QString, FolderKind> folders;
    for (const FolderKind kind : {downloads, documents, desktop, pictures, music})
        if (const QString path = find(kind).path; path != QDir::homePath())
            folders[TextNormalizer::normalize(QFileInfo(path).fileName())] = kind;
    return folders;
}

Task<Result<Toast>> open(Desktop &desktop, FolderKind kind) {
    const Folder folder = find(kind);
    // Checked before the general case, which would only say that the folder can't be found.
    if (kind == FolderKind::notes && !QFileInfo::exists(folder.path))
        co_return failure(Error::Code::notFound,
                          localized("Non hai ancora note: di' «prendi nota».",
                                    "You have no notes yet: say “take a note”."));
    // An empty path is no directory, so the cloud ends here too.
    if (!QFileInfo(folder.path).isDir())
        co_return failure(
            Error::Code::notFound,
            localized("Non trovo la cartella %1.", "I can't find the folder %1.").arg(folder.name));
    CO_TRY(explained(co_await desktop.applications->open(QUrl::fromLocalFile(folder.path))));
    co_return Toast{localized("Apro %1", "Opening %1").arg(folder.name), "checkmark", folder.path};
}

Task<Result<Toast>> makeFolder(Desktop &desktop) {
    const QString parent = find(FolderKind::desktop).path;
    // mkpath() also succeeds for a directory that exists, so the name has to be an unused one for
    // “Folder created” to be true.
    const QString path = freePath(parent, localized("Nuova cartella", "New folder"));
    if (!QDir().mkpath(path))
        co_return explained<Toast>(failure(Error::Code::refused, {}));
    // Without a file manager it is still made.
    (void)co_await desktop.applications->reveal(path);
    co_return Toast{localized("Cartella creata", "Folder created"), "checkmark", path};
}

Task<Result<Toast>> showLastDownload(Desktop &desktop) {
    const QString folder = find(FolderKind::downloads).path;
    // The folder is read and sorted in another thread; the lambda holds its own copy of the path
    // for that.
    const QString file = co_await inThread([folder] { return newestDownload(folder); });
    if (file.isEmpty())
        co_return failure(Error::Code::notFound, localized("Nessun download", "No downloads"));
    CO_TRY(explained(co_await desktop.applications->reveal(file)));
    co_return Toast{QFileInfo(file).fileName(), "arrow.down.circle.fill", file};
}

Task<Result<Toast>> takeScreenshot(Desktop &desktop, QDateTime now) {
    const QString folder = find(FolderKind::pictures).path;
    QDir().mkpath(folder);
    // Dots stand between hours, minutes and seconds, as in “09.05.07”, because some file systems
    // don't take colons in names.
    const QString name =
        localized("Schermata %1", "Screenshot %1").arg(now.toString(u"yyyy-MM-dd HH.mm.ss"));
    const QString path = freePath(folder, name, ".png");
    const Result<> taken = co_await desktop.session->takeScreenshot(path);
    CO_TRY(taken || taken.error().message.isEmpty() ? explained(taken) : taken);
    co_return Toast{localized("Schermata salvata", "Screenshot saved"), "checkmark", path};
}

} // namespace vebo::FolderCommands
