#include "skills/calendar/calendar_skill.h"

#include "base/text.h"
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

/// A reminder for a day without a time is due in its morning or, after that, at the next full hour.
std::optional<QDateTime> dueMoment(const QString &text, const QDateTime &now) {
    if (text.contains(':'))
        return DayPhrase::moment(text);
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

Task<ToolOutcome> CalendarSkill::agenda(std::optional<QString> day) {
    const ToolOutcome outcome = perform(ListEvents{day, {}}, Announce::yes);
    if (outcome.fallback)
        io_.confirm(*outcome.fallback, "calendar", Announce::yes);
    co_return ToolOutcome{"said"};
}

Task<ToolOutcome> CalendarSkill::handle(CalendarRequest request, Announce announce) {
    co_return std::visit([&](const auto &one) { return perform(one, announce); }, request);
}

Task<ToolOutcome> CalendarSkill::handle(ReminderRequest request, Announce announce) {
    co_return std::visit([&](const auto &one) { return perform(one, announce); }, request);
}

ToolOutcome CalendarSkill::perform(const ListEvents &request, Announce) {
    const QDate today = clock_.now().date();
    auto days = DayPhrase::parse(request.day.value_or(QString()), today);
    if (!days)
        return failed(unclearDate());
    if (request.days)
        days->last = days->first.addDays(std::clamp(*request.days, 1, 31) - 1);
    auto events = service_.events(days->first, days->last);
    if (!events)
        return failed(noAccess());
    events->removeIf([&](const CalendarEvent &event) {
        return event.start.date() == days->first && event.start.time() < days->from;
    });
    const QString text = CalendarTexts::agenda(*events, *days, today);
    return {events->isEmpty() ? text : CalendarTexts::list(*events, today), text};
}

ToolOutcome CalendarSkill::perform(const AddEvent &request, Announce announce) {
    const auto start = DayPhrase::moment(request.start);
    if (!start)
        return failed(unclearDate());
    const int minutes = std::clamp(request.minutes.value_or(60), 1, 60 * 24 * 31);
    return finished(service_.addEvent(request.title, *start, minutes),
                    CalendarTexts::added(request.title, start, clock_.now().date()), "calendar",
                    announce);
}

ToolOutcome CalendarSkill::perform(const ListReminders &, Announce) {
    const auto reminders = service_.reminders();
    if (!reminders)
        return failed(noAccess());
    checkReminders(); // another program may have added one
    const QDate today = clock_.now().date();
    const QString text = CalendarTexts::reminders(*reminders, today);
    return {reminders->isEmpty() ? text : CalendarTexts::list(*reminders, today), text};
}

ToolOutcome CalendarSkill::perform(const AddReminder &request, Announce announce) {
    const auto due = request.due ? dueMoment(*request.due, clock_.now()) : std::nullopt;
    if (request.due && !due)
        return failed(unclearDate());
    const ToolOutcome outcome = finished(
        service_.addReminder(request.title, due),
        CalendarTexts::added(request.title, due, clock_.now().date()), "checklist", announce);
    checkReminders();
    return outcome;
}

ToolOutcome CalendarSkill::perform(const CompleteReminder &request, Announce announce) {
    const auto reminders = service_.reminders();
    if (!reminders)
        return failed(noAccess());
    QStringList titles;
    for (const Reminder &one : *reminders)
        titles += one.title;
    const auto best = bestName(request.title, titles, 0.7);
    if (!best)
        return failed(localized("Non trovo il promemoria %1.", "I can't find the reminder %1.")
                          .arg(request.title));
    return finished(service_.complete(reminders->at(*best)),
                    localized("Fatto: %1.", "Done: %1.").arg(titles[*best]), "checklist", announce);
}

ToolOutcome CalendarSkill::finished(const Result<> &saved, const QString &text,
                                    const QString &symbol, Announce announce) {
    if (!saved)
        return failed(noAccess());
    io_.confirm(text, symbol, announce);
    return {"ok"};
}

ToolOutcome CalendarSkill::failed(const QString &text) {
    io_.fail(text);
    return {"error: " + text};
}

} // namespace vebo
