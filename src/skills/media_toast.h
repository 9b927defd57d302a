#pragma once

#include "model/deeds/values.h"
#include "model/notch/toast.h"

namespace vebo {

/// What is shown when a media key has done its work.
Toast mediaToast(MediaKey key);

} // namespace vebo
