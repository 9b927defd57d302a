#pragma once

#include "screen/operate/agent_history.h"
#include "screen/operate/computer_action.h"

namespace vebo {

/// Notices that a model goes round in circles.
class AgentProgress {
public:
    /// True when they repeat those of the turn before. Scrolling, keys and waiting may be repeated.
    bool record(const QList<ComputerAction> &actions);

private:
    QList<ComputerAction> last_;
};

/// Whether the next action of a turn still fits the picture that the model has seen.
/// Where it points is looked at again in any case.
bool mayFollow(const ComputerAction &done, const StepOutcome &outcome, const ComputerAction &next);

} // namespace vebo
