#pragma once

#include <optional>

#include <QDateTime>

/// Which days people and brains mean.
namespace vebo::DayPhrase {

struct Days {
    QDate first;
    QDate last;
    QTime from{0, 0}; ///< on the first day: "stasera" begins at 18:00

    bool operator==(const Days &) const = default;
};

/// "domani", "next monday", "questa settimana", "2026-12-24" or "December 24"; today for no text,
/// nothing for one that names no day.
std::optional<Days> parse(const QString &text, QDate today);

/// Takes the date out of a text that holds one, in digits or with the name of its month. Nothing
/// when there is none, an invalid one when it is on no calendar.
std::optional<QDate> takeDate(QString &text, QDate today);

/// The only day that a request names, unless that only tells another one: "the evening before
/// Friday"
std::optional<QDate> onlyDay(QString request, QDate today);

} // namespace vebo::DayPhrase
