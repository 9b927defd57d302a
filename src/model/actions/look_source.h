#pragma once

namespace vebo {

/// Where the text stands that the user means by "this".
enum class LookSource { screen, selection, clipboard };

} // namespace vebo
