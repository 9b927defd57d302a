#pragma once

#include <QString>

namespace vebo::ClaudeSessions {

/// Whether the user has interrupted the last turn of the session in this file, of which no hook
/// tells.
bool endsInterrupted(const QString &path);

} // namespace vebo::ClaudeSessions
