/*
 * Searches the home and temporary folders and the usual mount points, in a worker thread, for a
 * program file that goes by one of the given names.
 */
#include "screen/operate/opened_program.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QDirIterator>

#include "base/program_file.h"
#include "base/worker.h"

namespace vebo {

namespace {

/// File managers show the name that stands inside.
bool isCalled(const QFileInfo &file, const QString &name) {
    if (file.fileName() == name)
        return true;
    if (file.suffix() != "desktop")
        return false;
    QFile entry(file.filePath());
    // The file is opened only if its base name doesn't match, and no more than its first 100,000
    // bytes are read.
    return file.completeBaseName() == name ||
           (entry.open(QFile::ReadOnly) && entry.read(100'000).contains("Name=" + name.toUtf8()));
}

QString find(const QStringList &names) {
    for (const QString &folder :
         {QDir::homePath(), QDir::tempPath(), QString("/media"), QString("/run/media")}) {
        // Each folder has two seconds of its own, so all four may take about eight. The time is
        // checked between files.
        const QDeadlineTimer patience(2000);
        QDirIterator files(folder, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext() && !patience.hasExpired()) {
            files.next();
            const QFileInfo file = files.fileInfo();
            const auto isIts = [&](const QString &name) {
                return !name.isEmpty() && isCalled(file, name);
            };
            // The name is compared first, so that `isProgramFile` is asked only about files that
            // match.
            if (std::ranges::any_of(names, isIts) && isProgramFile(file.filePath()))
                return file.fileName();
        }
    }
    return {};
}

} // namespace

Task<QString> programCalled(QStringList names) {
    return inThread([names = std::move(names)] { return find(names); });
}

} // namespace vebo
