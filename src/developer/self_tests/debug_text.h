#pragma once

#include "language/intent.h"

namespace vebo {

/// For the reports of self-tests: `openApp("Files")`, `timer(seconds: 600, label: "tea")`.
QString debugText(const Intent &intent);

} // namespace vebo
