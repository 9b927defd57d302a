#pragma once

#include "base/error.h"
#include "base/task.h"

/// Settings that every desktop keeps in its own place.
namespace vebo::DesktopSettings {

Task<Result<bool>> isDark();
Task<Result<>> setDark(bool dark);
Task<Result<>> setDoNotDisturb(bool on);

} // namespace vebo::DesktopSettings
