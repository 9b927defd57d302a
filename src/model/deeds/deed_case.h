#pragma once

namespace vebo {

/// What whoever wanted a deed learns of the user by its outcome. Each deed names it.
enum class Reads {
    nothing,      ///< private
    records,      ///< what Vebo keeps or knows: events, timers, jobs
    foreignTexts, ///< which others may have written, and which may hold orders
};

/// The most that a deed can do to a user who hasn't wanted it, from the mildest on. Each deed names
/// it.
enum class Effect {
    none,       ///< only tells them something
    answering,  ///< gives them an answer: from others, from the screen, or in writing
    reversible, ///< can be taken back, or is hardly worth it
    taking,     ///< ends or changes what the user has, or what all brains are told of them
    sending,    ///< something that it names leaves the computer
    lasting,    ///< ends, deletes or starts something for good
};

} // namespace vebo

/// What every deed says first: what whoever wants it learns of the user by its outcome, and the
/// most that it can do to a user who hasn't wanted it.
///
///     VEBO_DEED(QuitApp, nothing, taking)
#define VEBO_DEED(Name, whatItReads, whatItDoes)                                                   \
    static constexpr Reads reads = Reads::whatItReads;                                             \
    static constexpr Effect effect = Effect::whatItDoes;                                           \
    bool operator==(const Name &) const = default;
