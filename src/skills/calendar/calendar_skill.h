#pragma once

#include "model/calendar_actions.h"
#include "model/deeds/deed_outcome.h"
#include "model/deeds/time.h"
#include "model/skill_io.h"
#include "skills/calendar/due_reminders.h"
#include "skills/calendar/entry_finder.h"

namespace vebo {

class Notices;

/// The user's events and reminders. When a reminder is due, it is said aloud.
class CalendarSkill : public QObject, public CalendarActions {
public:
    CalendarSkill(SkillIO &io, Notices &notices, Calendars &desktops);

    /// Says at once what came due while Vebo was off.
    void start() { due_.check(); }

    /// The events of a day or a week, in the user's words; without any, of today.
    Task<DeedOutcome> agenda(deed::Agenda asked);
    Task<DeedOutcome> reminders(deed::Reminders asked);

    /// With `announce` the confirmation is spoken as well as shown.
    Task<DeedOutcome> perform(deed::AddEvent event, Announce announce);
    Task<DeedOutcome> perform(deed::AddReminder reminder, Announce announce);
    Task<DeedOutcome> perform(deed::CompleteReminder wish, Announce announce);
    Task<DeedOutcome> perform(deed::RemoveEntry wish, Announce announce);
    Task<DeedOutcome> perform(deed::ChangeEntry wish, Announce announce);

    /// What a brain wants that removes an entry and makes it anew; nothing where that is another.
    static std::optional<deed::ChangeEntry> changeBy(const deed::RemoveEntry &removed,
                                                     const deed::AddEvent &made);
    static std::optional<deed::ChangeEntry> changeBy(const deed::RemoveEntry &removed,
                                                     const deed::AddReminder &made);
    /// Whether there is one that is called so.
    Task<std::optional<EntryKind>> kindOf(QString name);

    /// What to ask before that, which tells what will change.
    struct Question {
        QString text;          ///< empty where there is nothing to ask
        bool isNeeded = false; ///< whatever the user wants: it repeats, or others have written it
    };
    /// Or why it can't be done
    using Asked = std::expected<Question, DeedOutcome>;
    Task<Asked> question(deed::RemoveEntry wish);
    Task<Asked> question(deed::CompleteReminder wish);
    Task<Asked> question(deed::ChangeEntry wish);

    CalendarService &service() { return service_; }
    QString calendarPlace() const override { return service_.place(); }
    bool isCalendarShared() const override { return service_.isShared(); }

private:
    enum class Ending { done, removed };
    /// Only the part of an entry that `name` tells, where that is one of several.
    Task<DeedOutcome> end(QList<CalendarEntry> entries, Ending how, Announce announce,
                          QString name = {});
    QString takePart(QList<CalendarEntry> &entries, const QString &name) const;
    Task<DeedOutcome> add(CalendarEntry entry, QString told, Announce announce);
    Task<DeedOutcome> change(CalendarEntry before, CalendarEntry next);
    void note(const QList<CalendarChange> &changes, const QString &about,
              const History::Changeable &changeable);
    Task<Result<>> takeBack(QList<CalendarChange> changes);
    History::Changeable changing(const CalendarEntry &entry);
    template <typename Value>
    using Found = EntryFinder::Found<Value>;
    struct Change {
        CalendarEntry before, after;
    };
    Task<Found<Change>> planned(deed::ChangeEntry wish);
    QDate today() const { return clock_.now().date(); }

    SkillIO &io_;
    Clock &clock_;
    CalendarService service_;
    EntryFinder finder_;
    DueReminders due_;
};

} // namespace vebo
