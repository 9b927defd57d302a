#pragma once

#include <QStringList>

#include "base/error.h"
#include "base/task.h"

/// Programs that the user has put into the folder "Shortcuts" of Vebo's data folder, to run them by
/// name.
namespace vebo::Shortcuts {

/// As their files are called, without an ending such as ".sh".
QStringList names();

/// Runs one of these names to its end, which must come within a minute.
Task<Result<>> run(QString name);

} // namespace vebo::Shortcuts
