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

/// "domani", "next monday", "questa settimana" or "2026-12-24"; today for no text, nothing for one
/// that names no day.
std::optional<Days> parse(const QString &text, QDate today);

/// "2026-12-24 18:30", "2026-12-24T18:30:00+01:00" or "tomorrow at 9", as brains write when
/// something begins or is due; nothing without a time.
std::optional<QDateTime> moment(const QString &text, QDate today);

/// When summer time begins, an hour is missing: what is set for then comes an hour later.
QDateTime moment(QDate day, QTime time);

} // namespace vebo::DayPhrase
