#pragma once

#include <optional>

#include <QDateTime>

/// Which days people and brains mean.
namespace vebo::DayPhrase {

struct Days {
    QDate first;
    QDate last;
    QTime from{0, 0}; ///< on the first day: "stasera" begins at 18:00, "friday afternoon" at noon

    bool operator==(const Days &) const = default;
};

/// "domani", "next monday", "questa settimana", "2026-12-24" or "December 24"; today for no text,
/// nothing for one that names no day.
std::optional<Days> parse(const QString &text, QDate today);

/// When the part of the day begins that a word names: "afternoon"
std::optional<QTime> partOfDay(QStringView word);

/// The text with one word for each date, in digits or with the name of its month, which the readers
/// of words know: "on d20261231 at 9"
QString withDates(QString text, QDate today);
/// Such a word; its date is invalid when it is on no calendar.
std::optional<QDate> dateOf(QStringView word);

/// Whether a text speaks of a day that is to come.
bool nameLaterDay(const QString &text, QDate today);
/// The only day that a request names, unless that only tells another one: "the evening before
/// Friday"
std::optional<QDate> onlyDay(const QString &request, QDate today);

} // namespace vebo::DayPhrase
