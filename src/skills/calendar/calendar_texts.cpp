/*
 * Turns calendar entries into Italian or English sentences to be spoken, and into a plain list for
 * a brain. Small helpers phrase days, hours and counts, and the longer texts are joined from them.
 * A phrase for one entry ends with a full stop, which whoever builds it into a longer sentence
 * chops off again. Nothing is stored here: today comes from the caller, and the language is asked
 * for anew with each text. Spoken lists are mostly cut to a few items, with the rest given as a
 * number.
 */
#include "skills/calendar/calendar_texts.h"

#include "base/characters.h"
#include "base/enumeration.h"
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
    // "Today" and "tomorrow" take no "on" in English; Italian takes none for other days either.
    const bool isNamed = day != today && day != today.addDays(1);
    return (isNamed ? localized("", "on ") : QString()) + dayName(day, today);
}

/// "tonight", "tomorrow in the afternoon"
QString onPartOf(const DayPhrase::Days &days, QDate today) {
    // A start at midnight stands for the whole day, so no part of it is named.
    if (days.from == QTime(0, 0))
        return onDay(days.first, today);
    // From 18:00 it is the evening; a later start than midnight but before that counts as the
    // afternoon.
    const bool isEvening = days.from >= QTime(18, 0);
    if (days.first == today)
        return isEvening ? localized("stasera", "tonight")
                         : localized("oggi pomeriggio", "this afternoon");
    return onDay(days.first, today) + (isEvening
                                           ? localized(" in serata", " in the evening")
                                           : localized(" nel pomeriggio", " in the afternoon"));
}

/// "oggi alle 18:00", "tomorrow at 5:40 in the morning": few think of that hour
QString at(const QDateTime &moment, QDate today) {
    constexpr int firstOfDay = 9;
    const int hour = moment.time().hour();
    // 5:40 gets "in the morning", while 9:00 and 0:30 don't: the hour must lie from 1 to 8.
    return dayName(moment.date(), today) + ' ' +
           CalendarFormatting::at(moment.time(), userLanguage()) +
           (hour > 0 && hour < firstOfDay ? localized(" di mattina", " in the morning")
                                          : QString());
}

/// "e un altro", "and 2 more"
QString more(qsizetype count) {
    return count == 1 ? localized("e un altro", "and 1 more")
                      : localized("e altri %1", "and %1 more").arg(count);
}

// An event that isn't for a whole day must have a start, as it is read unchecked.
QString eventAt(const CalendarEntry &event) {
    if (event.isAllDay)
        return event.title;
    const QString at = CalendarFormatting::at(event.start->time(), userLanguage());
    // Italian puts the time first, "alle 9:00 dentista", and English last, "dentist at 9:00".
    return userLanguage() == Language::italian ? at + ' ' + event.title : event.title + ' ' + at;
}

/// "One event and 2 reminders"
QString counted(const QList<CalendarEntry> &entries) {
    const qsizetype reminders = std::ranges::count_if(entries, &CalendarEntry::isReminder);
    const qsizetype events = entries.size() - reminders;
    QStringList parts;
    if (events)
        parts += events == 1 ? localized("un impegno", "one event")
                             : localized("%1 impegni", "%1 events").arg(events);
    if (reminders)
        parts += reminders == 1 ? localized("un promemoria", "one reminder")
                                : localized("%1 promemoria", "%1 reminders").arg(reminders);
    // A kind with no entries is left out, so there is no "0 reminders".
    return enumeration(parts, userLanguage());
}

QString eventsOf(const QString &day, const QList<CalendarEntry> &events) {
    // A title that occurs more than three times is told once with its number, "Standup 5 times";
    // up to three times, each occurrence is told with its own time.
    constexpr qsizetype mostTimes = 3, mostTitles = 8; // that one can listen to
    QMap<QString, qsizetype> count;
    for (const CalendarEntry &event : events)
        ++count[event.title];
    QStringList parts;
    qsizetype told = 0;
    for (const CalendarEntry &event : events) {
        const qsizetype times = count.value(event.title);
        // A count of 0 means that the title was already told with its number, as it is then taken
        // out of the map.
        if (times == 0 || parts.size() == mostTitles)
            continue;
        const bool isOften = times > mostTimes;
        // Both values go in with one call, so a title that itself contains "%2" isn't filled in.
        parts +=
            isOften
                ? localized("%1 %2 volte", "%1 %2 times").arg(event.title, QString::number(times))
                : eventAt(event);
        // Counts events rather than parts, so that the rest comes out right: of ten events with
        // different titles eight are told, and "and 2 more" follows. A title told as "5 times"
        // counts for five.
        told += isOften ? times : 1;
        if (isOften)
            count.remove(event.title);
    }
    if (told < events.size())
        parts += more(events.size() - told);
    // The day is %1 and the count %2 in both languages; only their order in the sentence differs.
    // Capitalized because the Italian one opens with the day.
    return capitalized(localized("%1 hai %2: %3.", "You have %2 %1: %3.")
                           .arg(day, counted(events), parts.join(", ")));
}

} // namespace

QString agenda(const QList<CalendarEntry> &events, const DayPhrase::Days &days, QDate today) {
    const QString first = onPartOf(days, today);
    // Several empty days get one answer, as the phrase for the first day alone would say too
    // little.
    if (events.isEmpty() && days.first != days.last)
        return localized("Non hai impegni in quei giorni.", "Nothing on your calendar those days.");
    if (events.isEmpty())
        return capitalized(
            localized("%1 non hai impegni.", "Nothing on your calendar %1.").arg(first));
    // The map sorts by date, so the sentences follow the days; within a day the events keep the
    // order in which they were passed.
    QMap<QDate, QList<CalendarEntry>> byDay;
    for (const CalendarEntry &event : events) // one that began before is there on the first day
        byDay[std::max(event.day(), days.first)] += event;
    QStringList sentences;
    // Only the first day is told with its part, "tomorrow in the afternoon"; later ones by their
    // day alone.
    for (const auto &[day, ofDay] : byDay.asKeyValueRange())
        sentences += eventsOf(day == days.first ? first : onDay(day, today), ofDay);
    return sentences.join(' ');
}

QString reminders(const QList<CalendarEntry> &reminders, QDate today,
                  const std::optional<DayPhrase::Days> &days) {
    // Brings its own leading space, so that it fits right before the full stop and leaves no gap
    // when no days were asked for.
    const QString when = !days                       ? QString()
                         : days->first == days->last ? ' ' + onDay(days->first, today)
                                                     : localized(" in quei giorni", " those days");
    if (reminders.isEmpty())
        return localized("Non hai promemoria%1.", "You have no reminders%1.").arg(when);
    QStringList parts;
    // Drops the full stop of the single phrase; the one for the whole sentence is added at the
    // end.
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
    // With five due, three titles are told and then "and 2 more". The number at the front still
    // counts all five.
    if (const qsizetype untold = reminders.size() - titles.size())
        titles += more(untold);
    return (reminders.size() == 1
                ? localized("Promemoria: ", "Reminder: ")
                : localized("%1 promemoria: ", "%1 reminders: ").arg(reminders.size())) +
           titles.join(", ") + '.';
}

/// With its day, unless it is over within a day: "until 8:00"
static QString until(const CalendarEntry &event, QDate today) {
    // The end is reckoned from the start, so the entry must have one.
    const QDateTime end = event.end();
    // An event of 90 minutes from 23:00 ends "until 0:30" without a day, although that is
    // tomorrow; from 1440 minutes on, the day is told too.
    return event.minutes >= 24 * 60 ? localized("fino a %1", "until %1").arg(at(end, today))
                                    : localized("fino alle %1", "until %1").arg(time(end.time()));
}

// Needs an entry with a start; what may lack one goes through entry(), which checks for it.
QString when(const CalendarEntry &entry, QDate today, bool tellsEnd) {
    // The last day is inclusive: 2880 minutes for a whole-day event from March 9 give March 10,
    // and 1440 give March 9 again, so one name is enough.
    const QString first = dayName(entry.day(), today), last = dayName(entry.lastDay(), today);
    if (entry.isAllDay)
        return first == last ? first : first + " – " + last;
    // A reminder has no end to tell, even if its minutes hold the usual length.
    return at(*entry.start, today) +
           (tellsEnd && !entry.isReminder ? ' ' + until(entry, today) : QString());
}

QString added(const CalendarEntry &entry, QDate today, bool isOnlyOnce) {
    // The end is told only if it is longer than the usual hour, since that hour may just have been
    // assumed. 90 minutes are told, 60 aren't.
    const QString told = CalendarTexts::entry(entry, today, entry.minutes > usualMinutes);
    // Without a start the phrase is just the title and a full stop, which makes room here for the
    // addition: "Added: call Ann, with no time set."
    return (isOnlyOnce ? localized("Segnato una volta sola: ", "Added only once: ")
                       : localized("Segnato: ", "Added: ")) +
           (entry.start ? told // else nothing reminds of it: "call Ann later"
                        : told.chopped(1) + localized(", senza un orario.", ", with no time set."));
}

QString known(const CalendarEntry &entry, QDate today) {
    return localized("C'è già: ", "Already there: ") + CalendarTexts::entry(entry, today);
}

// Must end with exactly one full stop, also without a start: callers here and in EntryFinder chop
// off the last character unseen.
QString entry(const CalendarEntry &entry, QDate today, bool tellsEnd) {
    if (!entry.start)
        return entry.title + '.';
    // The start of a repeating entry is told as "since", so that a change isn't taken to concern
    // one day alone.
    return entry.title + ", " +
           (entry.isRepeated
                ? localized("ogni volta che si ripete da ", "every time it repeats since ")
                : QString()) +
           when(entry, today, tellsEnd) + '.';
}

QString entries(const QList<CalendarEntry> &entries, QDate today) {
    const auto named = [today](const CalendarEntry &one) { return entry(one, today).chopped(1); };
    return textsOf(entries, named).join("; ") + '.';
}

// EntryFinder::again compares this text for a single entry with the name it was given, so whatever
// goes into it also decides what is found again.
QString names(const QList<CalendarEntry> &entries, QDate today) {
    return CalendarTexts::entries(entries, today).chopped(1) +
           (std::ranges::all_of(entries, &CalendarEntry::isOwn)
                ? QString()
                : localized(" (l'ha segnato un altro programma)",
                            " (another program has added it)"));
}

QString others(const QList<CalendarEntry> &others, const QString &title, QDate today) {
    constexpr qsizetype most = 3; // that one can listen to
    QStringList parts;
    // An entry of the title in question is told by its time alone; one without a start needs its
    // title, as there is no time to tell.
    for (const CalendarEntry &one : others.first(std::min(others.size(), most)))
        parts += one.start && one.title.compare(title, Qt::CaseInsensitive) == 0
                     ? when(one, today)
                     : entry(one, today).chopped(1);
    // Each entry told gives one part, so the difference is what was cut off.
    if (const qsizetype untold = others.size() - parts.size())
        parts += more(untold);
    return parts.join("; ");
}

QString unclearDate() {
    return localized("Non ho capito la data.", "I didn't get the date.");
}

QString noAccess() {
    return localized("Non ho accesso al calendario.", "I can't access your calendar.");
}

QString list(const QList<CalendarEntry> &entries, QDate today) {
    // Far more than in the spoken texts, as this one is read.
    constexpr qsizetype most = 60;
    QStringList lines;
    for (const CalendarEntry &one : entries.first(std::min(entries.size(), most))) {
        QStringList parts{"-"};
        if (one.start)
            parts += dayName(one.day(), today);
        // An entry without a start gets neither day nor time, "- milk"; one for a whole day gets
        // its day; a reminder gets its time without an end.
        if (one.start && !one.isAllDay)
            parts += time(one.start->time()) +
                     (one.isReminder ? QString() : "–" + time(one.end().time()));
        lines += (parts + QStringList(one.title)).join(' ');
    }
    // 65 entries give 60 lines and "- and 5 more", so the reader knows that the list was cut.
    if (entries.size() > most)
        lines += "- " + more(entries.size() - most);
    return lines.join('\n');
}

} // namespace vebo::CalendarTexts
