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

    /// More than a name, and so long that it could tell a brain what to do
    static bool isText(const QString &told) { return told.count(' ') >= 8; }

    static constexpr auto json =
        std::tuple(JsonMember{"said", &Exchange::said}, JsonMember{"did", &Exchange::did},
                   JsonMember{"date", &Exchange::date});
};

} // namespace vebo
