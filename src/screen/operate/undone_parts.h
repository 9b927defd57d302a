#pragma once

#include "screen/operate/agent_history.h"
#include "screen/perceive/screen_look.h"

namespace vebo {

/// What the goal names, and nobody has touched: a command that is there for it, or a part that
/// follows the one that was worked on last.
QStringList undoneParts(const QString &goal, QList<AgentHistory::Deed> deeds,
                        const ScreenLook &look);

} // namespace vebo
