#pragma once

#include "model/actions/calendar_request.h"
#include "model/actions/tool_outcome.h"
#include "model/skill_io.h"
#include "skills/calendar/calendar_service.h"

namespace vebo {

/// The user's events and reminders. When a reminder is due, it is said aloud.
class CalendarSkill {
public:
    CalendarSkill(SkillIO &io, Clock &clock);

    /// Says at once what came due while Vebo was off.
    void start();

    /// Tells the events of a day or a week, in the user's words; without any, of today.
    Task<ToolOutcome> agenda(std::optional<QString> day);

    /// What is listed is for the brain that asked; with `announce` a confirmation is spoken as well
    /// as shown.
    Task<ToolOutcome> handle(CalendarRequest request, Announce announce);
    Task<ToolOutcome> handle(ReminderRequest request, Announce announce);

    const CalendarService &service() const { return service_; }

private:
    ToolOutcome perform(const ListEvents &request, Announce announce);
    ToolOutcome perform(const AddEvent &request, Announce announce);
    ToolOutcome perform(const ListReminders &request, Announce announce);
    ToolOutcome perform(const AddReminder &request, Announce announce);
    ToolOutcome perform(const CompleteReminder &request, Announce announce);
    ToolOutcome finished(const Result<> &saved, const QString &text, const QString &symbol,
                         Announce announce);
    ToolOutcome failed(const QString &text);
    void checkReminders();

    SkillIO &io_;
    Clock &clock_;
    CalendarService service_;
    QSet<QString> said_; ///< reminders, also if their file can't be changed
    DelayedCall nextCheck_;
};

} // namespace vebo
