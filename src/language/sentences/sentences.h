#pragma once

#include "language/sentences/patterns.h"

namespace vebo::sentences {

/// What a request means in which every word has its place.
std::optional<Intent> understand(const Words &request, const ParseContext &context);

} // namespace vebo::sentences
