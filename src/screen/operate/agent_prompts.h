#pragma once

#include "screen/operate/agent_history.h"
#include "screen/perceive/screen_look.h"

/// What the model that works the computer is told.
namespace vebo::AgentPrompts {

QString system();
QString request(const QString &goal, const AgentHistory &history, const ScreenLook &look);
/// Follows the request when the reply to it, or this part of it, couldn't be read.
QString onceMore(const QString &unclear);

} // namespace vebo::AgentPrompts
