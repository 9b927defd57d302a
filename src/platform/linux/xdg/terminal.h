#pragma once

#include <QStringList>

#include "base/error.h"
#include "base/task.h"

namespace vebo {

/// Opens a window of the user's terminal program, in which `command` runs in `folder`.
Task<Result<>> startInTerminal(QString folder, QStringList command);

} // namespace vebo
