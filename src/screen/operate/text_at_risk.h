#pragma once

#include "base/task.h"
#include "screen/operate/agent_risk.h"

namespace vebo {

struct Perception;

/// What stands in a program and would be lost, though Vebo hasn't written it. The situation has to
/// last until the answer is there.
namespace TextAtRisk {

/// All that stands in the fields that are shown.
Task<QString> standing(Perception &eyes, ScreenLook look);

/// What is ticked where it can't be seen: further down in a list, or on another tab.
Task<QStringList> tickedElsewhere(Perception &eyes, AgentRisk::Situation at);

/// What the action writes, be it with a single key.
QString writtenBy(const ComputerAction &action);

/// Whether a text goes for which the user wants no other: what is marked, or stands beside the
/// cursor. A new line in a field is asked about when it is sent off.
Task<bool> isReplaced(Perception &eyes, ComputerAction action, AgentRisk::Situation at);

/// Whether a page goes in which the user has begun to write. `opensOther`: by its address.
Task<bool> isLeft(Perception &eyes, ComputerAction action, AgentRisk::Situation at,
                  bool opensOther);

} // namespace TextAtRisk
} // namespace vebo
