#pragma once

#include "base/one_of.h"
#include "language/clause.h"
#include "language/vocabulary/matters.h"
#include "model/deeds/deed.h"

namespace vebo {

/// What a deed says of itself. Its user must have said that too, or others may want it.
struct Telling {
    Aim aim = Aim::change;
    const char *calling = V::called::display; ///< as people speak of such things
    QString name = {};                        ///< of the thing
    QString text = {};                        ///< that is written down
    QString moment = {};                      ///< for which it is
    int seconds = 0;                          ///< or how long it takes

    /// What people call it where its name doesn't tell it from others
    QString kinds() const {
        const bool isRinging = isOneOf(std::string_view(calling), V::called::ringing);
        const bool isFact = calling == std::string_view(V::called::memory);
        return name.isEmpty() || isRinging || isFact ? calling : "";
    }

    bool operator==(const Telling &) const = default;
};

Telling tellingOf(const Deed &deed);

} // namespace vebo
