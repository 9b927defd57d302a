#pragma once

#include "system/line_buffer.h"
#include "system/process/child_process.h"

namespace vebo {

/// A long-lived program that talks in lines: a coding agent, a command-line brain, a model server.
/// With it ends all that it started and left running; destroying this object ends it, and so does
/// Vebo's own end, even by a crash. Any callback may destroy this object.
class CLIProcess {
public:
    /// Each line of output that isn't empty, also a last one without its line feed.
    std::function<void(const QString &)> onLine;
    /// Comes once, after the last line, with the last 8192 bytes of the error output.
    std::function<void(int status, const QString &errorTail)> onExit;

    /// The extra variables must tell this program and its children from all others.
    CLIProcess(const QString &executable, const QStringList &arguments, const QString &folder,
               bool keepStdinOpen, const QMap<QString, QString> &extraEnvironment = {});

    /// After a failure no callback comes.
    Result<> start();
    bool isRunning() const { return process_->isRunning(); }

    void write(const QString &line) { process_->write(line.toUtf8() + '\n'); }
    void closeStdin() { process_->closeInput(); }
    void terminate() { process_->terminate(); }

    /// The line of an error output that is worth showing to the user, or an empty string.
    static QString lastErrorLine(const QString &errorOutput);

private:
    void takeLines();

    ChildCommand command_;
    LineBuffer lines_;
    QByteArray errorTail_;
    std::unique_ptr<ChildProcess> lifeTie_; ///< ends the program should Vebo die
    std::unique_ptr<ChildProcess> process_ = std::make_unique<ChildProcess>();
};

} // namespace vebo
