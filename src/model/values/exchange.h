#pragma once

#include "base/json_values.h"

namespace vebo {

/// What the user said and what Vebo did about it.
struct Exchange {
    QString said;
    QString did;
    QDateTime date;
    QString kind = {}; ///< "timer → done": the same without a word of the user's
    bool holdsForeignText = false;

    bool operator==(const Exchange &) const = default;

    static constexpr auto json =
        std::tuple(JsonMember{"said", &Exchange::said}, JsonMember{"did", &Exchange::did},
                   JsonMember{"date", &Exchange::date});
};

} // namespace vebo
