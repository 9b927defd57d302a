#pragma once

namespace vebo {

/// The most that a deed can do to a user who hasn't wanted it, from the mildest on. Each deed names
/// it.
enum class Effect {
    none,
    reversible, ///< can be taken back
    taking,     ///< ends or changes what the user has, which can be brought back
    sending,    ///< something that it names leaves the computer
    lasting,    ///< ends, deletes or starts something for good
};

} // namespace vebo
