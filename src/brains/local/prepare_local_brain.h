#pragma once

#include <QString>

#include "base/task.h"

namespace vebo {

class AppModel;
class LocalBrain;
class VeboBrain;
struct LocalBrainStatus;

/// How the local brain is, for the user.
QString localBrainLine(const LocalBrainStatus &status, const VeboBrain &systemBrain);

/// Brings the local brain into service and shows how it is. `projects` is a part of its prompt.
Task<> prepareLocalBrain(LocalBrain &brain, const VeboBrain &systemBrain, AppModel &model,
                         QString projects);

} // namespace vebo
