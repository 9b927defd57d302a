#include "system/process/cli_environment.h"

#include <csignal>

#include <unistd.h>

#include <QDeadlineTimer>
#include <QDir>
#include <QFileInfo>
#include <QProcess>
#include <QThreadPool>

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
QString shellPath() {
    const QString mark = "vebo-path";
    const QString command = QString(R"(printf '%s' "%1<$PATH>%1")").arg(mark);
    const QDeadlineTimer limit(3000);
    for (const char *options : {"-ilc", "-lc"}) {
        const QString output = QString::fromUtf8(outputOfShell(options, command, limit));
        const QString path = output.section(mark + '<', 1).section('>' + mark, 0, 0);
        if (!path.isEmpty())
            return path;
    }
    return {};
}

} // namespace

void prepare() {
    QThreadPool::globalInstance()->start([] { environment(); });
}

const QProcessEnvironment &environment() {
    static const QProcessEnvironment shared =
        made(QProcessEnvironment::systemEnvironment(), QDir::homePath(), shellPath());
    return shared;
}

QString which(const QString &name) {
    for (const QString &folder : environment().value("PATH").split(':', Qt::SkipEmptyParts)) {
        const QFileInfo file(folder + '/' + name);
        if (file.isFile() && file.isExecutable())
            return file.filePath();
    }
    return {};
}

Task<QString> find(QString name) {
    co_return co_await inThread([name] { return which(name); });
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
