#pragma once

#include "screen/operate/computer_action.h"
#include "screen/operate/hand_history.h"

namespace vebo {

/// Notices that a model goes round in circles.
class HandProgress {
public:
    /// True when they repeat those of the turn before, which have changed nothing. "+" may be
    /// pressed again, within reason; and scrolling, keys and waiting may be repeated.
    bool record(const QList<ComputerAction> &actions, bool hasWorked = false);

private:
    QList<ComputerAction> last_;
    int count_ = 0; ///< of repetitions
};

/// Whether the next action of a turn still fits the picture that the model has seen.
/// Where it points is looked at again in any case.
bool mayFollow(const ComputerAction &done, const StepOutcome &outcome, const ComputerAction &next);

} // namespace vebo
