#pragma once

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
    bool operator==(const Telling &) const = default;
};

Telling tellingOf(const Deed &deed);

} // namespace vebo
