#include "skills/calendar/due_reminders.h"

#include "skills/calendar/calendar_texts.h"
#include "skills/notices.h"

namespace vebo {

Task<> DueReminders::look() {
    const auto reminders = co_await service_.reminders();
    const QDateTime now = clock_.now();
    if (!reminders) {
        if (nextCheck_) // one is awaited, and another program may just be writing the file
            nextCheck_ = clock_.after(1min, [this] { check(); });
        co_return;
    }
    nextCheck_.reset();
    QList<CalendarEntry> due;
    for (const CalendarEntry &reminder : *reminders) {
        if (!reminder.start || told_.contains(reminder) || telling_.contains(reminder))
            continue;
        if (const milliseconds left(now.msecsTo(*reminder.start)); left > 0ms) {
            // Delays stand still while the computer sleeps, so a long one is cut into short ones.
            nextCheck_ = clock_.after(std::min<milliseconds>(left, 1min), [this] { check(); });
            break;
        }
        constexpr int stale = 7; // days: a list of old tasks is no news
        if (reminder.start->daysTo(now) >= stale)
            told_.add(reminder);
        else
            due += reminder;
    }
    if (!due.isEmpty())
        tell(due);
}

void DueReminders::tell(const QList<CalendarEntry> &due) {
    telling_ += due;
    notices_.tell({.text = CalendarTexts::due(due), .symbol = "checklist"}, [this, due] {
        for (const CalendarEntry &reminder : due) {
            telling_.removeAll(reminder);
            told_.add(reminder);
        }
    });
}

} // namespace vebo
