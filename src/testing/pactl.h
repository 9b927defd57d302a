#pragma once

#include "system/process/process_runner.h"
#include "testing/run_task.h"

namespace vebo {

/// What the sound server's own program says.
inline QString pactl(const QStringList &arguments) {
    return runTask(ProcessRunner::run("/usr/bin/pactl", arguments, {}, std::chrono::seconds(10)))
        .output.trimmed();
}

} // namespace vebo
