#pragma once

#include "base/json_values.h"

namespace vebo {

/// Something that Vebo was asked to remember.
struct Fact {
    QUuid id = QUuid::createUuid();
    QString text;
    QDateTime date;
    std::optional<bool> isOthers = {}; ///< the user has had a text of theirs remembered

    bool operator==(const Fact &) const = default;

    static constexpr auto json =
        std::tuple(JsonMember{"id", &Fact::id}, JsonMember{"text", &Fact::text},
                   JsonMember{"date", &Fact::date}, JsonMember{"isOthers", &Fact::isOthers});
};

} // namespace vebo
