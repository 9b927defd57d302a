/*
 * Writes seconds as a clock shows them; countdown() works out the seconds left and leaves the
 * format to length().
 */
#include "ui/kit/time_words.h"

namespace vebo::TimeWords {

namespace {

constexpr qint64 minute = 60;
constexpr qint64 hour = 60 * minute;

} // namespace

QString length(qint64 seconds) {
    const QString rest = QString("%1").arg(seconds % minute, 2, 10, QChar('0'));
    if (seconds < hour)
        return QString("%1:%2").arg(seconds / minute).arg(rest);
    // Minutes are padded only behind an hour: 65 gives 1:05, 3665 gives 1:01:05.
    return QString("%1:%2:%3")
        .arg(seconds / hour)
        .arg(seconds % hour / minute, 2, 10, QChar('0'))
        .arg(rest);
}

QString countdown(const QDateTime &date, const QDateTime &now) {
    // Rounded up, so that 1 ms left still reads 0:01; a date gone by is held at 0.
    return length(std::max<qint64>((now.msecsTo(date) + 999) / 1000, 0));
}

} // namespace vebo::TimeWords
