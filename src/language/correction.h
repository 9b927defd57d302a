#pragma once

#include <chrono>
#include <variant>

#include "language/when.h"

namespace vebo {

/// Which one was meant: "no, the one at eight".
struct Which {
    QString name;
    bool operator==(const Which &) const = default;
};

/// What a thing that Vebo has done has, and what words can change.
using DeedValue = std::variant<std::chrono::seconds, ///< how long: "make it ten minutes", "no, 12"
                               When,                 ///< "no, at eight", "move it by an hour"
                               int,                  ///< in percent: "no, 50"
                               QString,              ///< "no, eggs and bread"
                               Which>;

/// What `words` put in the place of that value. Nothing when they are about something else.
std::optional<DeedValue> corrected(const QString &words, const DeedValue &before,
                                   const QDateTime &now);

} // namespace vebo
