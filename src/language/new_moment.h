#pragma once

#include <expected>

#include "language/when.h"

namespace vebo {

/// When something new rings, reminds or begins. Whatever is set gets its moment here, whoever wants
/// it: a rule of the language or a brain.
struct NewMoment {
    QDateTime at; ///< for a mere day, when people are reminded of something then
    bool isWholeDay = false;
    bool isRepeated = false; ///< "every day": the first of them
    /// "Tomorrow", said after midnight, may also be that day.
    std::optional<QDate> orOn = {};

    enum class Missing {
        sense, ///< the words tell no moment
        future ///< it is over
    };
    /// The next moment that fits the words, such as "domani 9:00", "this afternoon" or "every day
    /// 8:00", or what a brain has written. It is never over.
    static std::expected<NewMoment, Missing> of(const QString &said, const QDateTime &now);
    static std::expected<NewMoment, Missing> of(const When &when, const QDateTime &now);

    /// At which people still call the day by its name that is to begin for them.
    static bool isNight(const QDateTime &now) { return now.time() < QTime(4, 0); }
    static bool saysTomorrow(const QString &words);
};

/// The next moment at which the clock shows this time.
QDateTime nextTime(QTime time, const QDateTime &now);

/// The hour that is meant for what was at the one `before`, where it is rather near the `usual`
/// one: "no, at four" moves what was by day to the afternoon, and neither an early flight nor an
/// early alarm.
QTime hourInPlaceOf(QTime before, const When &said, QTime usual, bool mayBeAlarm = false);

} // namespace vebo
