#pragma once

#include <string_view>

namespace vebo {

/// What the pen draws for a symbol of `DrawingSubjects`, in the notation of `LayeredShape` and for
/// a weight of 1. Empty when there is none of that name. `vebo-pages` puts all on one sheet.
std::string_view silhouette(std::string_view symbol);

} // namespace vebo
