#pragma once

#include <QString>

namespace vebo {

/// Whether opening the file may run or install what it holds.
bool isProgram(const QString &path);

} // namespace vebo
