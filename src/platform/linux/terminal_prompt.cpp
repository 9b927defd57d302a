#include "platform/terminal_prompt.h"

#include <fcntl.h>
#include <termios.h>
#include <unistd.h>

#include <QDir>

#include "base/worker.h"

namespace vebo {

namespace {

QMultiHash<qint64, qint64> childrenOfAll() {
    QMultiHash<qint64, qint64> children;
    for (const QString &process : QDir("/proc").entryList({"[0-9]*"}, QDir::Dirs, QDir::Unsorted)) {
        QFile status("/proc/" + process + "/stat"); // "12 (any name) S 7 …", where 7 is the parent
        if (!status.open(QFile::ReadOnly))
            continue;
        const QByteArray line = status.readAll();
        children.insert(line.mid(line.lastIndexOf(')')).split(' ').value(2).toLongLong(),
                        process.toLongLong());
    }
    return children;
}

QString inputOf(qint64 process) {
    return QFile::symLinkTarget(QString("/proc/%1/fd/0").arg(process));
}

bool hidesLines(const QString &terminal) {
    const int file = open(qPrintable(terminal), O_RDONLY | O_NOCTTY | O_NONBLOCK | O_CLOEXEC);
    if (file < 0)
        return false;
    termios mode{};
    const bool hides = tcgetattr(file, &mode) == 0 && (mode.c_lflag & (ECHO | ICANON)) == ICANON;
    close(file);
    return hides;
}

} // namespace

Task<bool> asksForPassword(qint64 processID) {
    if (processID == 0)
        return ready(false);
    return inThread([processID] {
        const auto children = childrenOfAll();
        const QString startedFrom = inputOf(processID);
        for (QList<qint64> left = children.values(processID); !left.isEmpty();) {
            const qint64 process = left.takeLast();
            const QString input = inputOf(process);
            if (input.startsWith("/dev/pts/") && input != startedFrom && hidesLines(input))
                return true;
            left += children.values(process);
        }
        return false;
    });
}

} // namespace vebo
