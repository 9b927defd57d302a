#include "system/process/cli_process.h"

#include <QPointer>
#include <QRegularExpression>

#include "system/process/cli_environment.h"

namespace vebo {

CLIProcess::CLIProcess(const QString &executable, const QStringList &arguments,
                       const QString &folder, bool keepStdinOpen,
                       const QMap<QString, QString> &extraEnvironment)
    : command_{executable, arguments, folder, CLIEnvironment::environment(), keepStdinOpen, true} {
    for (auto variable = extraEnvironment.begin(); variable != extraEnvironment.end(); ++variable)
        command_.environment.insert(variable.key(), variable.value());

    process_->onOutput = [this](const QByteArray &bytes) {
        lines_.append(bytes);
        takeLines();
    };
    process_->onErrorOutput = [this](const QByteArray &bytes) {
        errorTail_ = (errorTail_ + bytes).right(8192);
    };
    process_->onExit = [this](int status) {
        const QPointer<ChildProcess> alive(process_.get());
        const QByteArray rest = lines_.takeRest();
        if (const auto call = onLine; call && !rest.isEmpty())
            call(QString::fromUtf8(rest));
        if (!alive)
            return;
        if (const auto call = onExit)
            call(status, QString::fromUtf8(errorTail_));
    };
}

void CLIProcess::takeLines() {
    const QPointer<ChildProcess> alive(process_.get());
    while (alive) {
        const auto line = lines_.takeLine();
        if (!line)
            return;
        if (const auto call = onLine; call && !line->isEmpty())
            call(QString::fromUtf8(*line));
    }
}

QString CLIProcess::lastErrorLine(const QString &errorOutput) {
    static const QRegularExpression lineBreak(R"([\n\v\f\r\x{85}\x{2028}\x{2029}])");
    static const QRegularExpression visible(R"([^ \t])");
    const QStringList lines = errorOutput.split(lineBreak, Qt::SkipEmptyParts);
    for (auto line = lines.rbegin(); line != lines.rend(); ++line)
        if (line->contains(visible) && !line->startsWith("Permission allow rule"))
            return *line;
    return {};
}

} // namespace vebo
