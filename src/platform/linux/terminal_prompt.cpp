#include "platform/terminal_prompt.h"

#include <fcntl.h>
#include <termios.h>
#include <unistd.h>

#include <QDir>

#include "base/content_of.h"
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
            // "12 (any name) S 7 …", 7 is the parent
            const QByteArray line = contentOf("/proc/" + number + "/stat");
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

/// How the terminal reads
std::optional<termios> modeOf(const QString &terminal) {
    const int file = open(qPrintable(terminal), O_RDONLY | O_NOCTTY | O_NONBLOCK | O_CLOEXEC);
    if (file < 0)
        return std::nullopt;
    termios mode{};
    const bool isTerminal = tcgetattr(file, &mode) == 0;
    close(file);
    return isTerminal ? std::optional(mode) : std::nullopt;
}

bool hidesLines(const QString &terminal, qint64 /*process*/) {
    const auto mode = modeOf(terminal);
    return mode && (mode->c_lflag & (ECHO | ICANON)) == ICANON;
}

/// One that reads commands, and no script.
bool isShell(qint64 process) {
    static const QSet<QByteArray> beforeSettings{"--rcfile", "--init-file"};
    static const QSet<QByteArray> shells{"bash", "zsh", "fish", "sh", "dash", "ksh", "tcsh", "csh"};
    QByteArrayList arguments = contentOf(QString("/proc/%1/cmdline").arg(process)).split('\0');
    QByteArray name = arguments.takeFirst();
    name = name.mid(name.lastIndexOf('/') + 1);
    for (qsizetype place = arguments.size() - 1; place > 0; --place)
        if (beforeSettings.contains(arguments[place - 1]))
            arguments.removeAt(place);
    arguments.removeIf([](const QByteArray &one) { return one.isEmpty() || one.startsWith('-'); });
    return arguments.isEmpty() && shells.contains(name.startsWith('-') ? name.mid(1) : name);
}

/// The process in the foreground of its terminal gets the keys. What shows other terminals hands
/// them on.
bool isInFront(const QString & /*terminal*/, qint64 process) {
    const QByteArray line = contentOf(QString("/proc/%1/stat").arg(process));
    // After the name: state, parent, group, …
    const QByteArrayList fields = line.mid(line.lastIndexOf(')')).split(' ');
    return fields.value(3) == fields.value(6) && !isShell(process) && !line.contains("(tmux") &&
           !line.contains("(screen)");
}

bool readsKeys(const QString &terminal, qint64 process) {
    const auto mode = modeOf(terminal);
    if (!mode || mode->c_lflag & ICANON)
        return false;
    // Where a shell lets the user edit a command, it takes Return as it comes, but not where it
    // asks something itself.
    return mode->c_iflag & ICRNL || isInFront(terminal, process);
}

/// Whether this holds for the terminal of something that the program runs.
Task<bool> anyTerminal(qint64 processID, std::function<bool(const QString &, qint64)> test) {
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
            if (input.startsWith("/dev/pts/") && input != startedFrom && test(input, process))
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

Task<bool> takesSingleKeys(qint64 processID) {
    return anyTerminal(processID, &readsKeys);
}

Task<bool> takesLines(qint64 processID) {
    return anyTerminal(processID, &isInFront);
}

Task<bool> runsTerminal(qint64 processID) {
    return anyTerminal(processID, [](const QString &, qint64) { return true; });
}

Task<QString> shellFolder(qint64 processID) {
    const auto folder = std::make_shared<QString>();
    co_await anyTerminal(processID, [folder](const QString & /*terminal*/, qint64 process) {
        if (isShell(process))
            *folder = QFile::symLinkTarget(QString("/proc/%1/cwd").arg(process));
        return !folder->isEmpty();
    });
    co_return *folder;
}

} // namespace vebo
