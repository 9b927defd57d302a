#pragma once

#include "brains/tools/brain_action.h"

class QDateTime;

namespace vebo {

struct Services;

/// Brains that want something changed may remove it and make it anew, in either order. That is one
/// change: nothing else is to go, and nobody need be asked.
QList<BrainAction> withJoinedCalls(QList<BrainAction> actions, const Services &services);

/// Some models ask for the same alarm twice, or for what they have got in this request. A volume
/// may go down by two steps.
QList<BrainAction> withoutDoubles(QList<BrainAction> actions, const QList<BrainAction> &done,
                                  const QDateTime &now);

} // namespace vebo
