#pragma once

#include "base/error.h"

namespace vebo {

/// Whether Vebo starts when the user logs in.
Result<> setLoginItem(bool enabled);

} // namespace vebo
