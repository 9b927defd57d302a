#pragma once

#include <QJsonArray>

#include "language/intent.h"

namespace vebo {

/// The name of the intent and then all its members, null where one is absent: ["timer", 600,
/// "pasta"], ["volume", "set", 30], ["ask", "codex", "fix it", null, false].
QJsonArray toJson(const Intent &intent);

/// The same as readers of vebo-parse know it, without the members that some intents got later.
QJsonArray toShortJson(const Intent &intent);

} // namespace vebo
