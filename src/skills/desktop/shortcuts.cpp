/*
 * Lists the executable files of one folder and runs one as a process, with that folder as its
 * working directory. Both functions read the folder anew, so a program added meanwhile counts at
 * once.
 */
#include "skills/desktop/shortcuts.h"

#include <QDir>

#include "base/vebo_files.h"
#include "system/process/process_runner.h"

namespace vebo::Shortcuts {

namespace {

QFileInfoList files() {
    return QDir(VeboFiles::path("Shortcuts"))
        .entryInfoList(QDir::Files | QDir::Executable, QDir::Name);
}

} // namespace

QStringList names() {
    QStringList all;
    for (const QFileInfo &file : files())
        all += file.completeBaseName();
    return all;
}

Task<Result<>> run(QString name) {
    const QFileInfoList all = files();
    // The name is just compared with the listed ones. Of "tidy.py" and "tidy.sh" the first in name
    // order runs.
    const auto file = std::ranges::find(all, name, &QFileInfo::completeBaseName);
    if (file == all.end())
        co_return failure(Error::Code::notFound, {});
    const ProcessResult result =
        co_await ProcessRunner::run(file->filePath(), {}, file->path(), 60s);
    if (result.status != 0)
        co_return failure(Error::Code::unavailable,
                          result.error.trimmed().section('\n', -1).trimmed(),
                          QString("a shortcut ended with %1").arg(result.status));
    co_return Result<>();
}

} // namespace vebo::Shortcuts
