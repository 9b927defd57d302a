#pragma once

#include "base/clock.h"
#include "base/completion.h"

namespace vebo {

struct ProcessResult {
    int status = 0; ///< -1 when the program could not be started
    QString output;
    QString error;
    bool operator==(const ProcessResult &) const = default;
};

/// Short commands that run to their end. Nothing here fails by itself: the status tells.
namespace ProcessRunner {

/// At its time limit, or when `stop` is complete, the program is asked to terminate, and killed 2
/// seconds later. What is private belongs in its input: other users of the computer can read the
/// arguments.
Task<ProcessResult> run(QString executable, QStringList arguments, QString folder,
                        milliseconds timeout, QByteArray input = {}, Completion<> stop = {});

} // namespace ProcessRunner

} // namespace vebo
