#pragma once

#include <QString>

namespace vebo {

/// "what song is this?"
bool asksWhatPlays(const QString &text);

} // namespace vebo
