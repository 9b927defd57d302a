#pragma once

#include <QJsonArray>

#include "language/intent.h"

namespace vebo {

/// The name of the intent and then its arguments, null where one is absent, for tests and people:
/// ["timer", 600, "pasta"], ["volume", "set", 30], ["ask", "codex", "fix it", null, false].
QJsonArray toJson(const Intent &intent);

} // namespace vebo
