#pragma once

#include <optional>

#include <QDateTime>
#include <QList>

namespace vebo {

struct SpokenTime;

/// A day, an hour or both, as people say them and as language models write them.
struct When {
    std::optional<QDate> day;
    std::optional<QTime> time;
    bool isBare = false; ///< "half past four", in the night or in the afternoon
    bool isPart = false; ///< only a part of the day was said, whose usual hour it is: "tonight"

    /// "2026-12-31T13:00:00Z", "30/12/2026, 18:30", "February 1, 2027", "domani alle nove",
    /// "6:30 PM" or "in 20 minutes"; nothing when a part of the text is anything else.
    static std::optional<When> of(const QString &text, const QDateTime &now);
    /// Nothing for several days, or a mere length
    static std::optional<When> of(const SpokenTime &said, const QDateTime &now);

    /// An hour without a day is the next time that the clock shows it. Invalid without an hour.
    QDateTime moment(const QDateTime &now) const;

    /// A bare hour is in the half of the day that is nearer to that.
    QTime timeNear(QTime usual) const;
    /// "At five" is rather in the afternoon. "At 5:40" stands so in a timetable, which also has the
    /// hours after noon: whoever comes too early has missed nothing.
    QTime likelyTime(bool isOfTimetable = false) const;

    /// The hour of what was at that one before, where only a part of the day is said: eight in the
    /// evening becomes eight in the morning.
    QTime timeLike(QTime before) const;

    /// Both together; nothing when they contradict each other.
    std::optional<When> with(const When &other) const;
    /// "2026-12-31 13:00", "2026-12-31 1:00" with a bare hour, or the part of it that is known
    QString text() const;
    /// The same for who reads it again: "11:00 am", as "11:00" may be in the evening.
    QString exactText() const;

    bool operator==(const When &) const = default;
};

/// When summer time begins, an hour is missing: what is set for then comes an hour later.
QDateTime existingMoment(QDate day, QTime time);

} // namespace vebo
