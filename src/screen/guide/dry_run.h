#pragma once

#include "base/task.h"
#include "screen/perceive/running_apps.h"

namespace vebo {

struct GuideTools;

/// For developers: what would be said and shown for a question, in six lines. Nothing is.
Task<QString> dryRun(GuideTools &tools, QString question, std::optional<RunningApp> app);

} // namespace vebo
