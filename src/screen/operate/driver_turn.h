#pragma once

#include "screen/operate/computer_action.h"

namespace vebo::DriverTurn {

/// The actions of a model's reply, {"actions": [{"action": "click", "id": 14}, …]}: up to four, or
/// one that ends the run. Empty when the reply can't be read.
QList<ComputerAction> parse(const QString &reply);

} // namespace vebo::DriverTurn
