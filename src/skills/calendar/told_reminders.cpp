#include "skills/calendar/told_reminders.h"

#include <QJsonArray>

#include "base/vebo_files.h"

namespace vebo {

static QString path() {
    return VeboFiles::path("told-reminders.json");
}

/// One that gets another title or time is a new one.
static QString key(const CalendarEntry &reminder) {
    return QStringList{reminder.id, reminder.title,
                       reminder.start ? VeboFiles::fromDate(*reminder.start) : QString()}
        .join(' ');
}

ToldReminders::ToldReminders() {
    if (const auto file = VeboFiles::load(path()))
        for (const QJsonValue &one : file->object()["told"].toArray())
            keys_ += one.toString();
}

bool ToldReminders::contains(const CalendarEntry &reminder) const {
    return reminder.isAnnounced || keys_.contains(key(reminder));
}

void ToldReminders::add(const CalendarEntry &reminder) {
    constexpr qsizetype most = 500;
    keys_ += key(reminder);
    keys_ = keys_.last(std::min(keys_.size(), most));
    // Else it is told again after the next start.
    (void)VeboFiles::save(QJsonDocument(QJsonObject{{"told", QJsonArray::fromStringList(keys_)}}),
                          path());
}

} // namespace vebo
