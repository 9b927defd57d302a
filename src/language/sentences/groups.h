#pragma once

#include <string_view>

namespace vebo::sentences {

/// What people say in many sentences alike, by its name: the pattern behind "<a bit>". The name
/// must be one of the table's.
std::string_view group(std::string_view name);

} // namespace vebo::sentences
