#include "platform/terminal_prompt.h"

#include <fcntl.h>
#include <termios.h>
#include <unistd.h>

#include <QDir>

#include "base/worker.h"

namespace vebo {

namespace {

struct Processes {
    QMultiHash<qint64, qint64> children;
    QHash<qint64, QByteArray> names;

    static Processes all() {
        Processes processes;
        for (const QString &number :
             QDir("/proc").entryList({"[0-9]*"}, QDir::Dirs, QDir::Unsorted)) {
            QFile status("/proc/" + number + "/stat"); // "12 (any name) S 7 …", 7 is the parent
            if (!status.open(QFile::ReadOnly))
                continue;
            const QByteArray line = status.readAll();
            const qsizetype nameEnd = line.lastIndexOf(')');
            const qint64 parent = line.mid(nameEnd).split(' ').value(2).toLongLong();
            processes.children.insert(parent, number.toLongLong());
            processes.names[number.toLongLong()] =
                line.left(nameEnd).mid(line.indexOf('(') + 1).toLower();
        }
        return processes;
    }

    /// What runs in tmux or screen is no child of the program in whose terminal it shows, but of a
    /// server.
    QList<qint64> below(qint64 process) const {
        QList<qint64> all = children.values(process);
        const QByteArray name = names[process];
        if (name.startsWith("tmux") || name == "screen")
            for (const auto &[other, otherName] : names.asKeyValueRange())
                if (other != process &&
                    (name == "screen" ? otherName == name : otherName.startsWith("tmux: server")))
                    all += children.values(other);
        return all;
    }
};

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

/// Whether this holds for the terminal of something that the program runs.
Task<bool> anyTerminal(qint64 processID, bool (*test)(const QString &)) {
    if (processID == 0)
        return ready(false);
    return inThread([processID, test] {
        const Processes processes = Processes::all();
        const QString startedFrom = inputOf(processID);
        QSet<qint64> seen;
        for (QList<qint64> left = processes.below(processID); !left.isEmpty();) {
            const qint64 process = left.takeLast();
            if (seen.contains(process))
                continue;
            seen += process;
            const QString input = inputOf(process);
            if (input.startsWith("/dev/pts/") && input != startedFrom && test(input))
                return true;
            left += processes.below(process);
        }
        return false;
    });
}

} // namespace

Task<bool> asksForPassword(qint64 processID) {
    return anyTerminal(processID, &hidesLines);
}

Task<bool> runsTerminal(qint64 processID) {
    return anyTerminal(processID, [](const QString &) { return true; });
}

} // namespace vebo
