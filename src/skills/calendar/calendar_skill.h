#pragma once

#include "base/text.h"
#include "model/calendar_actions.h"
#include "model/deeds/deed_outcome.h"
#include "model/deeds/time.h"
#include "model/skill_io.h"
#include "skills/calendar/due_reminders.h"
#include "skills/calendar/entry_finder.h"
#include "skills/moment_question.h"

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

    /// Which entry is meant: by the call and, where that leaves it open, by what the user has said
    /// for it. Its name tells all of it then. Or why there is none, which the user has been told,
    /// or the question which one it is; `chosen` answers that.
    template <typename Wish>
    using Meant = std::expected<Wish, DeedOutcome>;
    Task<Meant<deed::CompleteReminder>> find(deed::CompleteReminder wish, QString said,
                                             QStringList chosen = {});
    Task<Meant<deed::RemoveEntry>> find(deed::RemoveEntry wish, QString said,
                                        QStringList chosen = {});
    Task<Meant<deed::ChangeEntry>> find(deed::ChangeEntry wish, QString said,
                                        QStringList chosen = {});

    CalendarService &service() { return service_; }
    QString calendarPlace() const override { return service_.place(); }
    bool isCalendarShared() const override { return service_.isShared(); }

private:
    /// The wish as it is, where somebody has looked already.
    template <typename Wish>
    Task<Meant<Wish>> found(Wish wish);
    /// The answer to the question which one it is gets the deed done.
    template <typename Wish>
    std::unexpected<DeedOutcome> notFound(const Wish &wish, const DeedOutcome &why);
    template <typename Wish>
    Task<DeedOutcome> performFor(Wish wish, QStringList chosen);
    enum class Ending { done, removed };
    /// Only the part of an entry that `name` tells, where that is one of several.
    Task<DeedOutcome> end(Found found, QString name, Ending how, Announce announce);
    /// `orOn`: which day the user may have meant as well
    Task<DeedOutcome> add(CalendarEntry entry, bool isOnlyOnce, std::optional<QDate> orOn,
                          Announce announce);
    Task<DeedOutcome> add(CalendarEntry entry, QString told, Announce announce);
    Task<DeedOutcome> change(CalendarEntry before, CalendarEntry next);
    Task<DeedOutcome> tell(QString told, CalendarEntry about, Announce announce,
                           bool isNew = false);
    void note(const QList<CalendarChange> &changes, const QString &about,
              const History::Changeable &changeable = {}, const QString &before = {});
    Task<Result<>> takeBack(QList<CalendarChange> changes);
    History::Changeable changing(const CalendarEntry &entry);
    QDate today() const { return clock_.now().date(); }

    SkillIO &io_;
    Clock &clock_;
    CalendarService service_;
    WhichQuestion which_;
    EntryFinder finder_;
    DueReminders due_;
    MomentQuestion question_;
    TaskGroup changes_; ///< that its answers make
};

} // namespace vebo
