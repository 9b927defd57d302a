#include "skills/calendar/calendar_texts.h"

#include "base/characters.h"
#include "base/text.h"
#include "language/calendar_formatting.h"

namespace vebo::CalendarTexts {

namespace {

using CalendarFormatting::time;

QString dayName(QDate day, QDate today) {
    return CalendarFormatting::relativeDay(day, today, userLanguage());
}

/// "tomorrow", "on Monday, March 9"
QString onDay(QDate day, QDate today) {
    const bool isNamed = day != today && day != today.addDays(1);
    return (isNamed ? localized("", "on ") : QString()) + dayName(day, today);
}

/// "oggi alle 18:00", "tomorrow at 5:40 in the morning": few think of that hour
QString at(const QDateTime &moment, QDate today) {
    constexpr int firstOfDay = 9;
    const int hour = moment.time().hour();
    return dayName(moment.date(), today) + ' ' +
           CalendarFormatting::at(moment.time(), userLanguage()) +
           (hour > 0 && hour < firstOfDay ? localized(" di mattina", " in the morning")
                                          : QString());
}

QString eventAt(const CalendarEntry &event) {
    if (event.isAllDay)
        return event.title;
    const QString at = CalendarFormatting::at(event.start->time(), userLanguage());
    return userLanguage() == Language::italian ? at + ' ' + event.title : event.title + ' ' + at;
}

QString eventsOf(const QString &day, const QList<CalendarEntry> &events) {
    constexpr qsizetype mostTimes = 3, mostTitles = 8; // that one can listen to
    QMap<QString, qsizetype> count;
    for (const CalendarEntry &event : events)
        ++count[event.title];
    QStringList parts;
    qsizetype told = 0;
    for (const CalendarEntry &event : events) {
        const qsizetype times = count.value(event.title);
        if (times == 0 || parts.size() == mostTitles)
            continue;
        const bool isOften = times > mostTimes;
        parts +=
            isOften
                ? localized("%1 %2 volte", "%1 %2 times").arg(event.title, QString::number(times))
                : eventAt(event);
        told += isOften ? times : 1;
        if (isOften)
            count.remove(event.title);
    }
    if (told < events.size())
        parts += localized("e altri %1", "and %1 more").arg(events.size() - told);
    const QString text = events.size() == 1
                             ? localized("%1 hai un impegno: %2.", "You have one event %1: %2.")
                             : localized("%1 hai %3 impegni: %2.", "You have %3 events %1: %2.");
    QString result = text;
    result.replace("%3", QString::number(events.size()));
    return capitalized(result.arg(day, parts.join(", ")));
}

} // namespace

QString agenda(const QList<CalendarEntry> &events, const DayPhrase::Days &days, QDate today) {
    const bool isEvening = days.from > QTime(0, 0);
    const QString first = isEvening ? localized("stasera", "tonight") : onDay(days.first, today);
    if (events.isEmpty() && days.first != days.last)
        return localized("Non hai impegni in quei giorni.", "Nothing on your calendar those days.");
    if (events.isEmpty())
        return capitalized(
            localized("%1 non hai impegni.", "Nothing on your calendar %1.").arg(first));
    QMap<QDate, QList<CalendarEntry>> byDay;
    for (const CalendarEntry &event : events) // one that began before is there on the first day
        byDay[std::max(event.day(), days.first)] += event;
    QStringList sentences;
    for (const auto &[day, ofDay] : byDay.asKeyValueRange())
        sentences += eventsOf(day == days.first ? first : onDay(day, today), ofDay);
    return sentences.join(' ');
}

QString reminders(const QList<CalendarEntry> &reminders, QDate today,
                  const std::optional<DayPhrase::Days> &days) {
    const QString when = !days                       ? QString()
                         : days->first == days->last ? ' ' + onDay(days->first, today)
                                                     : localized(" in quei giorni", " those days");
    if (reminders.isEmpty())
        return localized("Non hai promemoria%1.", "You have no reminders%1.").arg(when);
    QStringList parts;
    for (const CalendarEntry &one : reminders)
        parts += entry(one, today).chopped(1);
    return (reminders.size() == 1 ? localized("Hai un promemoria: ", "You have one reminder: ")
                                  : localized("Hai %1 promemoria: ", "You have %1 reminders: ")
                                        .arg(reminders.size())) +
           parts.join("; ") + '.';
}

QString due(const QList<CalendarEntry> &reminders) {
    constexpr qsizetype mostTitles = 3; // that one can listen to
    QStringList titles =
        textsOf(reminders.first(std::min(reminders.size(), mostTitles)), &CalendarEntry::title);
    if (const qsizetype more = reminders.size() - titles.size())
        titles += localized("e altri %1", "and %1 more").arg(more);
    return (reminders.size() == 1
                ? localized("Promemoria: ", "Reminder: ")
                : localized("%1 promemoria: ", "%1 reminders: ").arg(reminders.size())) +
           titles.join(", ") + '.';
}

/// With its day, unless that is the same or the next: "until 8:00"
static QString until(const CalendarEntry &event, QDate today) {
    const QDateTime end = event.end();
    return event.start->daysTo(end) > 1
               ? localized("fino a %1", "until %1").arg(at(end, today))
               : localized("fino alle %1", "until %1").arg(time(end.time()));
}

QString added(const CalendarEntry &entry, QDate today) {
    return localized("Segnato: ", "Added: ") +
           CalendarTexts::entry(entry, today, !entry.isReminder && entry.minutes > usualMinutes);
}

QString entry(const CalendarEntry &entry, QDate today, bool tellsEnd) {
    if (!entry.start)
        return entry.title + '.';
    if (!entry.isAllDay)
        return entry.title + ", " + at(*entry.start, today) +
               (tellsEnd ? ' ' + until(entry, today) : QString()) + '.';
    return entry.title + ", " + dayName(entry.day(), today) +
           (entry.lastDay() > entry.day() ? " – " + dayName(entry.lastDay(), today) : QString()) +
           '.';
}

QString entries(const QList<CalendarEntry> &entries, QDate today) {
    const auto named = [today](const CalendarEntry &one) { return entry(one, today); };
    return textsOf(entries, named).join(' ');
}

QString unclearDate() {
    return localized("Non ho capito la data.", "I didn't get the date.");
}

QString noAccess() {
    return localized("Non ho accesso al calendario.", "I can't access your calendar.");
}

QString change(const CalendarEntry &before, const CalendarEntry &next, QDate today) {
    const auto told = [&](const CalendarEntry &one) { // what is different
        return one.isAllDay || before.start != next.start ? at(*one.start, today)
                                                          : until(one, today);
    };
    return next.title + ": " + told(next) +
           (before.start ? localized(" invece di ", " instead of ") + told(before) : QString()) +
           '?';
}

QString list(const QList<CalendarEntry> &entries, QDate today) {
    constexpr qsizetype most = 60;
    QStringList lines;
    for (const CalendarEntry &one : entries.first(std::min(entries.size(), most))) {
        QStringList parts{"-"};
        if (one.start)
            parts += dayName(one.day(), today);
        if (one.start && !one.isAllDay)
            parts += time(one.start->time()) +
                     (one.isReminder ? QString() : "–" + time(one.end().time()));
        lines += (parts + QStringList(one.title)).join(' ');
    }
    if (entries.size() > most)
        lines += localized("- e altri %1", "- and %1 more").arg(entries.size() - most);
    return lines.join('\n');
}

} // namespace vebo::CalendarTexts
