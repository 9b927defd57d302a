#pragma once

#include <string_view>

namespace vebo {

/// The drawing of a symbol in the notation of `LayeredShape`, empty when there is none of that
/// name. A capital letter's font size is 17 units of its field.
std::string_view symbolShape(std::string_view name);

} // namespace vebo
