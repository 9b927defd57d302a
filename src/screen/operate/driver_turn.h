#pragma once

#include "screen/operate/computer_action.h"

namespace vebo::DriverTurn {

/// What a model wants to do next.
struct Turn {
    QList<ComputerAction> actions; ///< or one that ends the run
    QString unclear;               ///< the first thing in the reply that can't be understood
};

/// Reads {"actions": [{"action": "click", "id": 14}, …]}, and whatever else is meant so.
Turn parse(const QString &reply);

} // namespace vebo::DriverTurn
