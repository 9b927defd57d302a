#include "ui/kit/time_text.h"

#include "language/relative_time.h"
#include "ui/kit/time_words.h"

namespace vebo {

void TimeText::setDate(const QDateTime &date) {
    date_ = date;
    if (nextChange_ || !text().isEmpty())
        refresh();
}

void TimeText::refresh() {
    Clock &clock = model().clock();
    const QDateTime now = clock.now();
    setText(countsDown_ ? TimeWords::countdown(date_, now)
                        : relativeTime(date_, now, userLanguage(), TimeUnits::brief));
    if (countsDown_ && date_ <= now)
        return nextChange_.reset();
    const qint64 step = countsDown_ ? 1000 : 60'000;
    const qint64 beyond = std::abs(now.msecsTo(date_)) % step;
    const qint64 pause = countsDown_ && beyond > 0 ? beyond : step - beyond;
    nextChange_ = clock.after(milliseconds(pause), [this] { refresh(); });
}

} // namespace vebo
