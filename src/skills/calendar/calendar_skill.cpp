#include "skills/calendar/calendar_skill.h"

#include <QRegularExpression>

#include "base/text.h"
#include "language/duration_parser.h"
#include "model/notch/notch.h"
#include "skills/best_name.h"
#include "skills/calendar/calendar_texts.h"

namespace vebo {

namespace {

QString unclearDate() {
    return localized("Non ho capito la data.", "I didn't get the date.");
}

QString noAccess() {
    return localized("Non ho accesso al calendario.", "I can't access your calendar.");
}

/// "in 20 minutes", or what brains write.
std::optional<QDateTime> momentOf(const QString &text, const QDateTime &now) {
    static const QRegularExpression fromNow(R"(\A\s*(?:in|tra|fra|between)\s+(.+))",
                                            QRegularExpression::CaseInsensitiveOption);
    if (const auto seconds = DurationParser::seconds(fromNow.match(text).captured(1)))
        return now.addSecs(*seconds);
    return DayPhrase::moment(text, now.date());
}

/// A reminder for a day without a time is due in its morning or, after that, at the next full hour.
std::optional<QDateTime> dueMoment(const QString &text, const QDateTime &now) {
    if (const auto moment = momentOf(text, now); moment || text.contains(':'))
        return moment;
    const auto days = DayPhrase::parse(text, now.date());
    if (!days)
        return std::nullopt;
    const QDateTime usual(days->first, std::max(days->from, QTime(9, 0)));
    if (days->first != now.date() || usual > now)
        return usual;
    return QDateTime(now.date(), QTime(now.time().hour(), 0)).addSecs(3600);
}

} // namespace

CalendarSkill::CalendarSkill(SkillIO &io, Clock &clock)
    : io_(io)
    , clock_(clock)
    , service_(clock) {}

void CalendarSkill::start() {
    checkReminders();
}

void CalendarSkill::checkReminders() {
    const QDateTime now = clock_.now();
    const auto reminders = service_.reminders();
    if (!reminders) {
        if (nextCheck_) // one is awaited, and another program may just be writing the file
            nextCheck_ = clock_.after(1min, [this] { checkReminders(); });
        return;
    }
    nextCheck_.reset();
    for (const Reminder &reminder : *reminders) {
        const QString key = reminder.id + reminder.title;
        if (!reminder.due || reminder.isAnnounced || said_.contains(key))
            continue;
        if (const milliseconds left(now.msecsTo(*reminder.due)); left > 0ms) {
            // Delays stand still while the computer sleeps, so a long one is cut into short ones.
            nextCheck_ =
                clock_.after(std::min<milliseconds>(left, 1min), [this] { checkReminders(); });
            return;
        }
        const QString text = localized("Promemoria: %1.", "Reminder: %1.").arg(reminder.title);
        io_.model().notch().showToast({.text = text, .symbol = "checklist"}, 10s);
        io_.speak(text, SpeechKind::status);
        said_ += key;
        (void)service_.markAnnounced(reminder); // else it is said again after the next start
    }
}

DeedOutcome CalendarSkill::agenda(const deed::Agenda &asked) {
    const QDate today = clock_.now().date();
    auto days = DayPhrase::parse(asked.day.value_or(QString()), today);
    if (!days)
        return io_.failed(unclearDate());
    if (asked.days)
        days->last = days->first.addDays(std::clamp(*asked.days, 1, 31) - 1);
    auto events = service_.events(days->first, days->last);
    if (!events)
        return io_.failed(noAccess());
    events->removeIf([&](const CalendarEvent &event) {
        return event.start.date() == days->first && event.start.time() < days->from;
    });
    const QString text = CalendarTexts::agenda(*events, *days, today);
    return {events->isEmpty() ? text : CalendarTexts::list(*events, today), text};
}

DeedOutcome CalendarSkill::perform(const deed::AddEvent &event, Announce announce) {
    const QDateTime now = clock_.now();
    const auto start = momentOf(event.start, now);
    if (const auto days = DayPhrase::parse(event.start, now.date()); !start && days)
        return finished(service_.addEvent(event.title, days->first),
                        CalendarTexts::added(event.title, days->first, now.date()), "calendar",
                        announce);
    if (!start)
        return io_.failed(unclearDate());
    const int minutes = std::clamp(event.minutes.value_or(60), 1, 60 * 24 * 31);
    return finished(service_.addEvent(event.title, *start, minutes),
                    CalendarTexts::added(event.title, start, now.date()), "calendar", announce);
}

DeedOutcome CalendarSkill::reminders() {
    const auto reminders = service_.reminders();
    if (!reminders)
        return io_.failed(noAccess());
    checkReminders(); // another program may have added one
    const QDate today = clock_.now().date();
    const QString text = CalendarTexts::reminders(*reminders, today);
    return {reminders->isEmpty() ? text : CalendarTexts::list(*reminders, today), text};
}

DeedOutcome CalendarSkill::perform(const deed::AddReminder &reminder, Announce announce) {
    const auto due = reminder.due ? dueMoment(*reminder.due, clock_.now()) : std::nullopt;
    if (reminder.due && !due)
        return io_.failed(unclearDate());
    const DeedOutcome outcome = finished(
        service_.addReminder(reminder.title, due),
        CalendarTexts::added(reminder.title, due, clock_.now().date()), "checklist", announce);
    checkReminders();
    return outcome;
}

DeedOutcome CalendarSkill::perform(const deed::CompleteReminder &reminder, Announce announce) {
    const auto reminders = service_.reminders();
    if (!reminders)
        return io_.failed(noAccess());
    QStringList titles;
    for (const Reminder &one : *reminders)
        titles += one.title;
    const auto best = bestName(reminder.title, titles, 0.7);
    if (!best)
        return io_.failed(localized("Non trovo il promemoria %1.", "I can't find the reminder %1.")
                              .arg(reminder.title),
                          Error::Code::notFound);
    return finished(service_.complete(reminders->at(*best)),
                    localized("Fatto: %1.", "Done: %1.").arg(titles[*best]), "checklist", announce);
}

DeedOutcome CalendarSkill::perform(const deed::RemoveEntry &wish, Announce) {
    const auto entry = ownEntry(wish.kind, wish.name);
    if (!entry)
        return entry.error();
    // The user hears which one it was.
    return finished(service_.remove(*entry),
                    localized("Tolto: ", "Removed: ") + CalendarTexts::entry(*entry, today()),
                    "calendar", Announce::yes);
}

DeedOutcome CalendarSkill::perform(const deed::ChangeEntry &wish, Announce) {
    auto entry = ownEntry(wish.kind, wish.name);
    if (!entry)
        return entry.error();
    const auto start = entry->isReminder ? dueMoment(wish.change, clock_.now())
                                         : momentOf(wish.change, clock_.now());
    if (!start)
        return io_.failed(unclearDate());
    const Result<> moved = service_.move(*entry, *start);
    said_.remove(entry->id + entry->title);
    entry->start = start;
    const DeedOutcome outcome =
        finished(moved, localized("Spostato: ", "Moved: ") + CalendarTexts::entry(*entry, today()),
                 "calendar", Announce::yes);
    checkReminders();
    return outcome;
}

/// What others have written, Vebo leaves as it is.
std::expected<OwnEntry, DeedOutcome> CalendarSkill::ownEntry(EntryKind kind, const QString &name) {
    auto entries = service_.ownEntries();
    if (!entries)
        return std::unexpected(io_.failed(noAccess()));
    entries->removeIf(
        [&](const OwnEntry &one) { return one.isReminder != (kind == EntryKind::reminder); });
    QStringList titles;
    for (const OwnEntry &one : *entries)
        titles += one.title;
    if (const auto best = bestName(name, titles, 0.7))
        return entries->at(*best);
    return std::unexpected(io_.failed(localized("Non trovo «%1» tra quello che ho segnato io.",
                                                "I can't find “%1” among what I have written down.")
                                          .arg(name),
                                      Error::Code::notFound));
}

DeedOutcome CalendarSkill::finished(const Result<> &saved, const QString &text,
                                    const QString &symbol, Announce announce) {
    if (!saved)
        return io_.failed(noAccess());
    return io_.done(text, symbol, announce);
}

} // namespace vebo
