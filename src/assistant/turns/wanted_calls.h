#pragma once

#include <functional>

#include "brains/tools/brain_action.h"

class QDateTime;

namespace vebo {

struct Services;

/// Brains that want something changed may remove it and make it anew, in either order. That is one
/// change: nothing else is to go, and nobody need be asked. Of "at eight, no, at nine" only nine
/// counts.
QList<BrainAction> withJoinedCalls(QList<BrainAction> actions, const QString &said,
                                   const Services &services);

/// Some models ask for the same alarm twice, or for what they have got in this request. A volume
/// may go down by two steps.
QList<BrainAction> withoutDoubles(QList<BrainAction> actions, const QList<BrainAction> &done,
                                  const QDateTime &now);

/// What others may want beside a wanted deed is left out, and so is what they want beside the
/// answer to a mere question. The user would have to be asked whether it `isDoubtful`.
QList<BrainAction> withoutUnasked(QList<BrainAction> actions, bool isAnswered, bool hasRead,
                                  const std::function<bool(const Deed &)> &isDoubtful);

} // namespace vebo
