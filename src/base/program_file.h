#pragma once

class QString;

namespace vebo {

/// Whether opening the file may run or install what it holds.
bool isProgramFile(const QString &path);

} // namespace vebo
