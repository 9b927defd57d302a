#pragma once

#include "assistant/turns/consent.h"
#include "assistant/turns/waiting_deeds.h"
#include "skills/calendar/calendar_skill.h"

namespace vebo {

/// Has done what is wanted of Vebo: at once, or when the user has agreed to it.
class DeedRequests {
public:
    DeedRequests(Services &services, DeedPerformer &performer)
        : services_(services)
        , performer_(performer)
        , waiting_(services, performer) {}

    Task<DeedOutcome> perform(Deed deed, DeedOrder order);
    /// Of all that the last deeds have left open, the user is asked at once.
    void ask() { waiting_.ask(); }
    /// Whether the user would be asked before, had the brain read what others want.
    bool isDoubtful(const Deed &deed, const DeedOrder &order) const;
    /// Whether the user wants what this asks about. `isSaid`: as it seems from their words, which
    /// decide where nobody can tell.
    Task<bool> isWanted(QString question, bool isSaid, DeedOrder order);

private:
    Consent::Wish wishIn(const DeedOrder &order) const;
    Task<Deed> whereItIs(Deed deed) const;
    void settle(Deed &deed, const QString &said) const;
    /// Changes what a brain wants to what it may want. Gives what the user is to be asked before.
    std::optional<QString> examine(Deed &deed, DeedOrder &order);
    /// What the user is asked, in full. `doubt`: whether they want it at all.
    Task<CalendarSkill::Question> questionBefore(Deed deed, std::optional<QString> doubt);
    /// The same, unless a second opinion settles it.
    Task<CalendarSkill::Question> questionLeft(Deed deed, std::optional<QString> doubt,
                                               Consent::Wish wish);
    Task<std::optional<bool>> opinionOf(QString question, Consent::Wish wish);

    Services &services_;
    DeedPerformer &performer_;
    WaitingDeeds waiting_;
};

} // namespace vebo
