#pragma once

#include "base/task.h"

namespace vebo {

/// The file of the user's, be it on a stick or in an archive, that a file manager shows under one
/// of these names, if opening it may run or install something; else empty. It searches as long as a
/// click may take.
Task<QString> programCalled(QStringList names);

} // namespace vebo
