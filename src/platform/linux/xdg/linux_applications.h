#pragma once

#include <QString>

#include "base/task.h"

namespace vebo {

/// Whether the menu has the program, by the name of its file or its own identifier.
Task<bool> hasDesktopEntry(QString file, QString ownID);

} // namespace vebo
