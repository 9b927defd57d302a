#pragma once

#include "language/intent.h"

namespace vebo {

enum class LocalOutcome {
    handled,  ///< done, or its failure shown
    notLocal, ///< for somebody else
    notFound, ///< it named an application that isn't installed
};

/// Commands to the desktop that need neither a brain nor a skill: applications, windows, volume,
/// media keys, folders, the browser.
class LocalCommands {
public:
    LocalOutcome perform(const Intent &intent);
};

} // namespace vebo
