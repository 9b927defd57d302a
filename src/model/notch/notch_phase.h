#pragma once

namespace vebo {

/// What the notch looks like; the first that applies, in Notch::phase(), wins.
enum class NotchPhase {
    idle,
    hover,
    listening,
    speaking,
    compact, ///< something goes on: small signs beside the notch
    toast,
    band,
    expanded, ///< open, with a page
    music,
};

} // namespace vebo
