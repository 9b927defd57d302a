#pragma once

#include "base/text.h"
#include "model/deeds/time.h"
#include "model/questions/which_question.h"
#include "model/skill_io.h"
#include "skills/calendar/calendar_service.h"

namespace vebo {

/// Which events and reminders are meant, to have them changed. Where there is none, or it can't be
/// changed, the user has been told.
class EntryFinder {
public:
    EntryFinder(SkillIO &io, CalendarService &service, WhichQuestion &which)
        : io_(io)
        , clock_(io.clock())
        , service_(service)
        , which_(which) {}

    using Entries = std::expected<QList<CalendarEntry>, DeedOutcome>;

    struct Wish {
        EntryKind kind = EntryKind::event;
        QString name;
        std::optional<QString> day;
        QString said;         ///< by the user for it
        Text which;           ///< asks them for one of several: "which one shall I remove"
        QStringList chosen;   ///< by the user, who was asked
        bool isOneOf = false; ///< rather than all of them
        /// Of several that are called so
        std::function<bool(const CalendarEntry &)> isLikely = [](const auto &) { return true; };
    };
    /// By the call; of those that fit it equally well by what the user has said, and then what was
    /// due just now or spoken of last. Else they are asked which.
    Task<Entries> find(Wish wish);
    /// Those that were found, as they are now.
    Task<Entries> again(Found found, QString name);

private:
    Entries called(QList<CalendarEntry> entries, const Wish &wish);
    Entries which(QList<CalendarEntry> entries, const Wish &wish);
    Entries notFound(const Wish &wish);

    SkillIO &io_;
    Clock &clock_;
    CalendarService &service_;
    WhichQuestion &which_;
};

} // namespace vebo
