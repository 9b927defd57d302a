#pragma once

#include "model/deeds/deed_outcome.h"
#include "model/deeds/time.h"
#include "model/skill_io.h"
#include "skills/calendar/calendar_service.h"

namespace vebo {

/// The user's events and reminders. When a reminder is due, it is said aloud.
class CalendarSkill {
public:
    CalendarSkill(SkillIO &io, Clock &clock);

    /// Says at once what came due while Vebo was off.
    void start();

    /// The events of a day or a week, in the user's words; without any, of today.
    DeedOutcome agenda(const deed::Agenda &asked);
    DeedOutcome reminders();

    /// With `announce` the confirmation is spoken as well as shown.
    DeedOutcome perform(const deed::AddEvent &event, Announce announce);
    DeedOutcome perform(const deed::AddReminder &reminder, Announce announce);
    DeedOutcome perform(const deed::CompleteReminder &reminder, Announce announce);
    DeedOutcome perform(const deed::RemoveEntry &wish, Announce announce);
    DeedOutcome perform(const deed::ChangeEntry &wish, Announce announce);

    const CalendarService &service() const { return service_; }

private:
    DeedOutcome finished(const Result<> &saved, const QString &text, const QString &symbol,
                         Announce announce);
    std::expected<OwnEntry, DeedOutcome> ownEntry(EntryKind kind, const QString &name);
    QDate today() const { return clock_.now().date(); }
    void checkReminders();

    SkillIO &io_;
    Clock &clock_;
    CalendarService service_;
    QSet<QString> said_; ///< reminders, also if their file can't be changed
    DelayedCall nextCheck_;
};

} // namespace vebo
