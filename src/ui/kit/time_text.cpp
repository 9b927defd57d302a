/*
 * Keeps a text about a date true: refresh() writes it and books its own next call for the moment
 * when the text is due to change.
 */
#include "ui/kit/time_text.h"

#include "language/relative_time.h"

namespace vebo {

QString clockText(qint64 seconds) {
    constexpr qint64 minute = 60;
    constexpr qint64 hour = 60 * minute;
    const QString rest = QString("%1").arg(seconds % minute, 2, 10, QChar('0'));
    if (seconds < hour)
        return QString("%1:%2").arg(seconds / minute).arg(rest);
    return QString("%1:%2:%3")
        .arg(seconds / hour)
        .arg(seconds % hour / minute, 2, 10, QChar('0'))
        .arg(rest);
}

void TimeText::setDate(const QDateTime &date) {
    date_ = date;
    // Before the first refresh() the date is only stored; componentComplete() makes that first
    // call.
    if (nextChange_ || !text().isEmpty())
        refresh();
}

void TimeText::refresh() {
    Clock &clock = model().clock();
    const QDateTime now = clock.now();
    setText(countsDown_ ? clockText(std::max<qint64>((now.msecsTo(date_) + 999) / 1000, 0))
                        : relativeTime(date_, now, userLanguage(), TimeUnits::brief));
    if (countsDown_ && date_ <= now)
        return nextChange_.reset();
    const qint64 step = countsDown_ ? 1000 : 60'000;
    const qint64 beyond = std::abs(now.msecsTo(date_)) % step;
    // With 4300 ms left the count reads 0:05 and must change in 300 ms. An age of 130 s is 10 s
    // beyond a full minute and waits 50 s. Exactly on a step, the wait is a whole step.
    const qint64 pause = countsDown_ && beyond > 0 ? beyond : step - beyond;
    nextChange_ = clock.after(milliseconds(pause), [this] { refresh(); });
}

} // namespace vebo
