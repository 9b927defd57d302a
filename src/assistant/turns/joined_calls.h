#pragma once

#include "brains/tools/brain_action.h"

namespace vebo {

class TimerSkill;

/// Brains that want something changed may remove it and make it anew, in either order. That is one
/// change: nothing else is to go, and nobody need be asked. Of "at eight, no, at nine" only nine
/// counts.
QList<BrainAction> withJoinedCalls(QList<BrainAction> actions, const QString &said,
                                   const TimerSkill &timers);

} // namespace vebo
