#pragma once

#include "base/task.h"
#include "screen/operate/goal.h"

namespace vebo {

class DrawMe;
struct GuideTools;

/// Works the computer until a goal is reached, and ends with one sentence, or with a question whose
/// answer goes on with the work. Dropped, it ends without a word. `traceFolder`: see HandTrace.
using AskUser = std::function<void(const QString &question, const Goal &goal)>;
Task<> workFor(Goal goal, GuideTools &tools, DrawMe &drawing, AskUser ask, QString traceFolder);

} // namespace vebo
