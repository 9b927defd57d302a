#pragma once

#include <chrono>
#include <variant>

#include <QList>

#include "language/time_shift.h"
#include "language/which.h"

namespace vebo {

/// More than a name: words can change a part of it.
struct FreeText {
    QString text;
    bool isChore = false; ///< it begins with what is to be done: "pay the electricity bill"
    bool isName = true;   ///< "call it …" is about it
    bool operator==(const FreeText &) const = default;
};

/// The name of a thing that has a text as well: "call it groceries".
struct Title {
    QString text;
    bool operator==(const Title &) const = default;
};

/// What a thing that Vebo has done has, and what words can change.
using DeedValue = std::variant<std::chrono::seconds, ///< how long: "make it ten minutes", "no, 12"
                               When,                 ///< "no, at eight", "move it by an hour"
                               int,                  ///< in percent: "no, 50"
                               QString,              ///< a name: "no, Firefox"
                               FreeText,             ///< "no, the gas bill"; gives a QString
                               Title, Which>;

/// What is different in a thing that is made anew. What isn't said anew stays as it was.
QList<DeedValue> differences(const QList<DeedValue> &before, const QList<DeedValue> &anew,
                             const QDateTime &now);

/// The first of these values that `words` change, as it is then. Nothing when they are about
/// something else.
std::optional<DeedValue> corrected(const QString &words, const QList<DeedValue> &values,
                                   const QDateTime &now);
/// The same for "no, 20" after "ten more": it had these values `before` that.
std::optional<DeedValue> shiftedAnew(const QString &words, const TimeShift &last,
                                     const QList<DeedValue> &before);
/// The same for the times of a thing that they name: "move the dentist to three", "ten less for the
/// bread".
std::optional<DeedValue> correctedByName(const QString &words, const QString &name,
                                         const QList<DeedValue> &values, const QDateTime &now);

/// "Pay the gas bill", once "the gas bill" was said to correct "pay the electricity bill": only the
/// part changes that the words can stand for. Nothing when they fit nowhere.
std::optional<QString> correctedText(const FreeText &before, Words said);

} // namespace vebo
