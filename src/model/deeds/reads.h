#pragma once

namespace vebo {

/// What whoever wanted a deed learns of the user by its outcome. Each deed names it.
enum class Reads {
    nothing,      ///< private
    records,      ///< what Vebo keeps or knows: events, timers, jobs
    foreignTexts, ///< which others may have written, and which may hold orders
};

} // namespace vebo
