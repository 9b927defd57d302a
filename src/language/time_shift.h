#pragma once

#include <chrono>
#include <optional>

#include "language/words.h"

namespace vebo {

/// How much later something is to be, or how much longer it is to last: "give it 20 more", "push it
/// back an hour", "un quarto d'ora in meno".
struct TimeShift {
    enum class Of { any, moment, length };
    Of what = Of::any;
    int sign = 1;
    std::optional<int> seconds = {}; ///< absent: a mere count, in the unit of what is there
    int count = 0;
    /// Only what rings is meant by it: "snooze", "let me sleep ten minutes".
    bool isForRinging = false;
    /// "Wake me an hour earlier", "un'ora prima avvisami": whoever says so of an appointment wants
    /// to be told, and leaves it where it is.
    bool isOfNotice = false;

    static std::optional<TimeShift> of(const QString &said);

    /// "20 more" are minutes for what lasts three hours, and "one more" is an hour.
    std::chrono::seconds by(std::optional<std::chrono::seconds> length = {}) const;
    bool operator==(const TimeShift &) const = default;
};

} // namespace vebo
