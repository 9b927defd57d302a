#pragma once

#include <QString>

#include "base/task.h"

namespace vebo {

class AppModel;
class LocalBrain;
class VeboBrain;

/// Brings the local brain into service and shows how it is. `projects` is a part of its prompt.
Task<> prepareLocalBrain(LocalBrain &brain, const VeboBrain &systemBrain, AppModel &model,
                         QString projects);

} // namespace vebo
