#pragma once

#include <chrono>
#include <optional>

#include <QString>

namespace vebo {

/// How long what has rung is to be quiet: "snooze the alarm", "let me sleep ten more minutes",
/// "ancora cinque". Nothing where they say anything else.
std::optional<std::chrono::seconds> snoozeIn(const QString &words);

} // namespace vebo
