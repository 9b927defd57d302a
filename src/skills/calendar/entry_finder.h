#pragma once

#include "model/deeds/time.h"
#include "model/skill_io.h"
#include "skills/calendar/calendar_service.h"
#include "skills/named_part.h"

namespace vebo {

/// Finds the events and reminders that the user names, to have them changed. When there is none, or
/// it can't be changed, the user has been told.
class EntryFinder {
public:
    EntryFinder(SkillIO &io, CalendarService &service)
        : io_(io)
        , clock_(io.clock())
        , service_(service) {}

    template <typename Value>
    using Found = std::expected<Value, DeedOutcome>;

    /// Of several with such a name that of `likelyDay`, or else the user is asked. Only what is on
    /// the named day is meant at all, and hardly last year's dentist.
    Task<Found<CalendarEntry>> one(EntryKind kind, QString name, std::optional<QString> day = {},
                                   std::optional<QDate> likelyDay = {});
    Task<Found<CalendarEntry>> one(deed::ChangeEntry wish, When next);
    /// The one that is called so, or whatever is on the day: "remove all of Thursday".
    Task<Found<QList<CalendarEntry>>> all(deed::RemoveEntry wish);
    /// What of the entry is meant by that name, in the user's words above all.
    NamedPart partOf(const CalendarEntry &entry, const QString &name) const;

private:
    /// The likeliest first, or only that.
    Task<Found<QList<CalendarEntry>>> called(EntryKind kind, QString name,
                                             std::optional<QString> day,
                                             std::optional<QDate> likelyDay);
    Found<CalendarEntry> which(QList<CalendarEntry> entries);

    SkillIO &io_;
    Clock &clock_;
    CalendarService &service_;
};

} // namespace vebo
