#pragma once

#include "base/error.h"
#include "screen/perceive/running_apps.h"

namespace vebo {

struct GuideTools;

/// Draws a silhouette with the pen of the program in front. Gives what it has drawn, which may be
/// less than was asked for. A failure's message tells the user why there is no drawing, or only a
/// part of one. A task that is ended lifts the pen.
Task<Result<QString>> drawWithPen(GuideTools &tools, QString subject,
                                  std::optional<RunningApp> app);

} // namespace vebo
