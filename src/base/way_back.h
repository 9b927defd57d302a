#pragma once

#include <functional>

#include "base/error.h"
#include "base/task.h"

namespace vebo {

/// Puts something back as it was; empty where nothing has changed. A failure may have a sentence
/// for the user.
using WayBack = std::function<Task<Result<>>()>;

} // namespace vebo
