#pragma once

namespace vebo {

/// What whoever wanted a deed learns of the user by its outcome. A deed names it; one that doesn't
/// counts as the last.
enum class Reads {
    nothing,      ///< private
    records,      ///< what Vebo keeps or knows: events, timers, jobs
    foreignTexts, ///< which others may have written, and which may hold orders
};

} // namespace vebo
