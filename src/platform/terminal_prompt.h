#pragma once

#include <QtGlobal>

#include "base/task.h"

namespace vebo {

/// Whether something that runs in a terminal of this program reads a line without showing it, as
/// sudo and ssh do with a password.
Task<bool> asksForPassword(qint64 processID);

/// Whether each key is taken at once there, as `less` does and whatever asks "[y/n]", and not only
/// written into a shell's command.
Task<bool> takesSingleKeys(qint64 processID);

/// Whether something other than a shell runs there in front: it gets the lines that are typed.
Task<bool> takesLines(qint64 processID);

/// Whether the program has a terminal, in which something runs.
Task<bool> runsTerminal(qint64 processID);

/// The folder in which a shell there takes commands; empty for none.
Task<QString> shellFolder(qint64 processID);

} // namespace vebo
