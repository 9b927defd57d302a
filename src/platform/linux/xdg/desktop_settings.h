#pragma once

#include "base/way_back.h"

/// Settings that every desktop keeps in its own place.
namespace vebo::DesktopSettings {

Task<Result<bool>> isDark();
Task<Result<WayBack>> setDark(bool dark);
Task<Result<WayBack>> setDoNotDisturb(bool on);
/// Whether animations are switched off.
Task<Result<bool>> reducesMotion();

} // namespace vebo::DesktopSettings
