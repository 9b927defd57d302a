/*
 * Joins a child process to a line buffer and to a second child that watches over Vebo's life.
 * Output bytes are cut into lines for onLine, while the error output is kept as a tail for onExit.
 * The watching shell waits for the end of its input, which comes when Vebo's end of the pipe
 * closes, and then ends the program by its process number.
 */
#include "system/process/cli_process.h"

#include <QPointer>
#include <QRegularExpression>

#include "base/characters.h"
#include "system/process/cli_environment.h"

namespace vebo {

/// Its input closes when Vebo dies, however that comes about. Then it does to the process $1 what
/// ChildProcess::terminate would have done.
static const char lifeTieScript[] = R"sh(
exec 2>/dev/null
read -r _
groups_of() {
    for child in $(cat /proc/$1/task/*/children); do
        echo "-$child"
        groups_of "$child"
    done
}
groups="-$1 $(groups_of "$1")"
kill -TERM $groups
for tenth in $(seq 20); do
    kill -0 "$1" && sleep 0.1
done
kill -KILL $groups
)sh";

CLIProcess::CLIProcess(const QString &executable, const QStringList &arguments,
                       const QString &folder, bool keepStdinOpen,
                       const QMap<QString, QString> &extraEnvironment)
    : command_{executable, arguments, folder, CLIEnvironment::environment(), keepStdinOpen, true} {
    for (auto variable = extraEnvironment.begin(); variable != extraEnvironment.end(); ++variable) {
        command_.environment.insert(variable.key(), variable.value());
        // The extra variables serve a second time as marks, by which orphans are found after the
        // program was killed; without them nothing is searched.
        command_.marks.append((variable.key() + '=' + variable.value()).toLocal8Bit());
    }

    process_->onOutput = [this](const QByteArray &bytes) {
        lines_.append(bytes);
        takeLines();
    };
    process_->onErrorOutput = [this](const QByteArray &bytes) {
        errorTail_ = (errorTail_ + bytes).right(8192);
    };
    process_->onExit = [this](int status) {
        // The program has been reaped, so its number may go to another process; the tie that would
        // signal this number goes first.
        lifeTie_.reset();
        const QPointer<ChildProcess> alive(process_.get());
        const QByteArray rest = lines_.takeRest();
        if (const auto call = onLine; call && !rest.isEmpty())
            call(QString::fromUtf8(rest));
        // onLine may have destroyed this object, and process_ with it; then no member may be
        // touched.
        if (!alive)
            return;
        if (const auto call = onExit)
            call(status, QString::fromUtf8(errorTail_));
    };
}

Result<> CLIProcess::start() {
    TRY(process_->start(command_));
    lifeTie_ = std::make_unique<ChildProcess>();
    const auto tied = lifeTie_->start({.program = "/bin/sh",
                                       .arguments = {"-c", lifeTieScript, "vebo-life-tie",
                                                     QString::number(process_->processID())},
                                       .folder = "/",
                                       .environment = command_.environment,
                                       .keepsInputOpen = true});
    // A program without its tie must not go on: replacing its object asks it to end and takes the
    // callbacks away, so that none comes after the failure.
    if (!tied)
        process_ = std::make_unique<ChildProcess>();
    return tied;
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
    static const QRegularExpression visible(R"([^ \t])");
    static const QRegularExpression logged(R"(^\W*\d{4}-\d\d-\d\d[T ]\d\d:)"); // for developers
    const QStringList lines = errorOutput.split(anyLineBreak(), Qt::SkipEmptyParts);
    // The last fitting line wins: of "no such model" and a line of blanks after it, the first is
    // returned.
    for (auto line = lines.rbegin(); line != lines.rend(); ++line)
        if (line->contains(visible) && !line->contains(logged) &&
            !line->startsWith("Permission allow rule"))
            return *line;
    return {};
}

} // namespace vebo
