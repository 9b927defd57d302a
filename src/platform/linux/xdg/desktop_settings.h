#pragma once

#include "base/error.h"
#include "base/task.h"

/// Settings that every desktop keeps in its own place.
namespace vebo::DesktopSettings {

Task<Result<bool>> isDark();
Task<Result<>> setDark(bool dark);
Task<Result<>> setDoNotDisturb(bool on);
/// Whether animations are switched off.
Task<Result<bool>> reducesMotion();

} // namespace vebo::DesktopSettings
