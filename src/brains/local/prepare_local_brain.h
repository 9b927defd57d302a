#pragma once

#include <QString>

#include "base/task.h"

namespace vebo {

class AppModel;
class LocalBrain;
struct LocalBrainStatus;

/// How the local brain is, for the user.
QString localBrainLine(const LocalBrainStatus &status);

/// Brings the local brain into service and shows how it is. `projects` is a part of its prompt.
Task<> prepareLocalBrain(LocalBrain &brain, AppModel &model, QString projects);

} // namespace vebo
