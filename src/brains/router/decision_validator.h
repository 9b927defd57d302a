#pragma once

#include <optional>

#include <QString>

#include "language/ai_target.h"

namespace vebo::DecisionValidator {

/// The agent that a brain means by a name, in whatever way it writes it.
std::optional<AITarget> agent(const QString &name);

} // namespace vebo::DecisionValidator
