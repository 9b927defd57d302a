#pragma once

#include "screen/operate/named_step.h"

namespace vebo::AgentRisk {

/// What Return or Space would press. In a field, Return is for the window's own button.
Question ofPressing(const Situation &situation, bool isReturn, const QString &deed);

/// What any other key does. Nothing where it only goes elsewhere, or marks or copies something.
std::optional<Question> ofKey(QKeyCombination keys, const Situation &situation);

} // namespace vebo::AgentRisk
