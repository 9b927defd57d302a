#include "screen/operate/opened_program.h"

#include <QDeadlineTimer>
#include <QDir>
#include <QDirIterator>

#include "base/one_of.h"
#include "base/program_file.h"
#include "base/text.h"
#include "base/visible_text.h"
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
    return file.completeBaseName() == name ||
           (entry.open(QFile::ReadOnly) && entry.read(100'000).contains("Name=" + name.toUtf8()));
}

/// In the user's folders, as far as one gets in the time that a click may take.
QString programCalled(const QStringList &names) {
    const QDeadlineTimer patience(2000);
    QDirIterator files(QDir::homePath(), QDir::Files, QDirIterator::Subdirectories);
    while (files.hasNext() && !patience.hasExpired()) {
        files.next();
        const QFileInfo file = files.fileInfo();
        const auto isIts = [&](const QString &name) {
            return !name.isEmpty() && isCalled(file, name);
        };
        if (std::ranges::any_of(names, isIts) && isProgramFile(file.filePath()))
            return file.fileName();
    }
    return {};
}

} // namespace

Task<std::optional<QString>> openedProgram(Step step) {
    if (isFree(ruleFor(step)) || !step.app.isAnyOf({"FileManager"}))
        co_return std::nullopt;
    const QStringList names = isOneOf<act::Point>(step.action) ? QStringList(pressedBy(step))
                              : writtenBy(step.action) == "\n" ? step.chosen
                                                               : QStringList();
    const QString program = co_await inThread([names] { return programCalled(names); });
    if (program.isEmpty())
        co_return std::nullopt;
    co_return localized("aprire %1, che è un programma", "open %1, which is a program")
        .arg(visible(program));
}

} // namespace vebo
