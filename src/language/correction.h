#pragma once

#include <chrono>
#include <variant>

#include <QList>

#include "language/when.h"

namespace vebo {

/// What a thing is called.
struct Name {
    QString text;
    bool operator==(const Name &) const = default;
};

/// What a thing that Vebo has done has, and what a few words can change.
using DeedValue = std::variant<std::chrono::seconds, ///< how long: "no, 12", "ten more minutes"
                               When,                 ///< "move it to 10", "half an hour later"
                               int,                  ///< in percent: "no, 50"
                               Name>;                ///< "call it groceries"

struct Correction {
    DeedValue value;              ///< as it is then
    std::chrono::seconds shift{}; ///< by so much, and not to it
};

/// What the words change of a thing that has these values. Nothing unless they say that wholly, and
/// nothing else: a mere number is for a thing that has but one. Once it was shifted, "no, 20" is of
/// the "ten more".
std::optional<Correction> correctionIn(const QString &words, const QList<DeedValue> &values,
                                       const QDateTime &now, const Correction &last = {});

} // namespace vebo
