#include "system/process/cli_environment.h"

#include <QDir>
#include <QFileInfo>
#include <QProcess>
#include <QThreadPool>

#include "base/worker.h"

namespace vebo::CLIEnvironment {

namespace {

QString loginShellPath() {
    QProcess shell;
    shell.setStandardInputFile(QProcess::nullDevice());
    shell.setStandardErrorFile(QProcess::nullDevice());
    shell.start(qEnvironmentVariable("SHELL", "/bin/sh"), {"-lc", R"(printf %s "$PATH")"});
    if (!shell.waitForFinished(3000)) {
        shell.kill();
        shell.waitForFinished(100);
        return {};
    }
    return QString::fromUtf8(shell.readAllStandardOutput());
}

} // namespace

void prepare() {
    QThreadPool::globalInstance()->start([] { environment(); });
}

const QProcessEnvironment &environment() {
    static const QProcessEnvironment shared =
        made(QProcessEnvironment::systemEnvironment(), QDir::homePath(), loginShellPath());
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
    const QStringList folders{
        home + "/.local/bin",
        "/opt/homebrew/bin",
        "/usr/local/bin",
        home + "/.bun/bin",
        home + "/.npm-global/bin",
        shellPath.isEmpty() ? "/usr/bin:/bin:/usr/sbin:/sbin" : shellPath,
    };
    own.insert("PATH", folders.join(':'));
    own.insert("TERM", "dumb");
    own.insert("NO_COLOR", "1");
    return own;
}

} // namespace vebo::CLIEnvironment
