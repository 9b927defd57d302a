#include "system/process/cli_environment.h"

#include <csignal>

#include <unistd.h>

#include <QDeadlineTimer>
#include <QDir>
#include <QMutex>
#include <QProcess>
#include <QStandardPaths>
#include <QThreadPool>

#include "base/clock.h"
#include "base/worker.h"

namespace vebo::CLIEnvironment {

namespace {

/// What the shell prints with these options until the time is up.
QByteArray outputOfShell(const QString &options, const QString &command, QDeadlineTimer limit) {
    QProcess shell;
    shell.setStandardInputFile(QProcess::nullDevice());
    shell.setStandardErrorFile(QProcess::nullDevice());
    // An interactive shell would take over the terminal from which Vebo was started.
    shell.setChildProcessModifier([] { setsid(); });
    shell.start(qEnvironmentVariable("SHELL", "/bin/sh"), {options, command});
    if (!shell.waitForFinished(int(limit.remainingTime())) && shell.processId() > 0) {
        kill(-pid_t(shell.processId()), SIGKILL);
        shell.waitForFinished(100);
    }
    return shell.readAllStandardOutput();
}

/// That of the user's terminal: many tools add theirs in a file that only interactive shells read.
/// Such a file may also print something, or never end.
QString shellPath(milliseconds patience) {
    const QString mark = "vebo-path";
    const QString command = QString(R"(printf '%s' "%1<$PATH>%1")").arg(mark);
    const QDeadlineTimer limit(patience);
    for (const char *options : {"-ilc", "-lc"}) {
        const QString output = QString::fromUtf8(outputOfShell(options, command, limit));
        const QString path = output.section(mark + '<', 1).section('>' + mark, 0, 0);
        if (!path.isEmpty())
            return path;
    }
    return {};
}

/// The environment, and how long the shell's answer holds for it.
class Shared {
public:
    void ask(milliseconds patience) {
        const QString path = shellPath(patience);
        const QMutexLocker lock(&mutex_);
        if (!path.isEmpty() || environment_.isEmpty())
            environment_ = made(QProcessEnvironment::systemEnvironment(), QDir::homePath(), path);
        fresh_ = QDeadlineTimer(path.isEmpty() ? 0ms : 60s);
    }
    void askAgain() {
        const QMutexLocker turn(&asking_);
        if (isFresh())
            return;
        ask(15s);
        const QMutexLocker lock(&mutex_);
        fresh_ = QDeadlineTimer(60s); // also when there was no answer
    }
    QProcessEnvironment environment() {
        const QMutexLocker lock(&mutex_);
        return environment_;
    }

private:
    bool isFresh() {
        const QMutexLocker lock(&mutex_);
        return !fresh_.hasExpired();
    }

    QMutex mutex_, asking_;
    QProcessEnvironment environment_;
    QDeadlineTimer fresh_;
};

Shared &shared() {
    static Shared shared;
    static const bool isAsked = (shared.ask(3s), true);
    Q_UNUSED(isAsked);
    return shared;
}

} // namespace

void prepare() {
    QThreadPool::globalInstance()->start([] { environment(); });
}

QProcessEnvironment environment() {
    return shared().environment();
}

QString which(const QString &name) {
    return QStandardPaths::findExecutable(name, environment().value("PATH").split(':'));
}

Task<QString> find(QString name) {
    co_return co_await inThread([name] {
        const QString found = which(name);
        if (!found.isEmpty())
            return found;
        shared().askAgain();
        return which(name);
    });
}

QProcessEnvironment made(QProcessEnvironment own, const QString &home, const QString &shellPath) {
    for (const QString &name : own.keys())
        if (name.startsWith("CLAUDE") || name == "ANTHROPIC_BASE_URL")
            own.remove(name);
    const auto split = [](const QString &path) { return path.split(':', Qt::SkipEmptyParts); };
    QStringList folders = split(shellPath);
    // Where agents are installed, though not every shell looks there
    const QString local = home + "/.local/bin";
    if (!folders.contains(local))
        folders.prepend(local);
    folders +=
        {"/opt/homebrew/bin", "/usr/local/bin", home + "/.bun/bin", home + "/.npm-global/bin"};
    folders += split(own.value("PATH")) + split("/usr/bin:/bin:/usr/sbin:/sbin");
    folders.removeDuplicates();
    own.insert("PATH", folders.join(':'));
    own.insert("TERM", "dumb");
    own.insert("NO_COLOR", "1");
    return own;
}

} // namespace vebo::CLIEnvironment
