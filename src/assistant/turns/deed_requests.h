#pragma once

#include "assistant/turns/consent.h"
#include "assistant/turns/waiting_deeds.h"
#include "skills/calendar/calendar_skill.h"

namespace vebo {

/// What it says of the thing that it makes, or which it removes
QList<DeedValue> valuesOf(Deed deed, const QDateTime &now);
/// Whether it makes nothing that the other hasn't made: what it says of its thing is the same.
bool isSame(const Deed &wanted, const Deed &done, const QDateTime &now);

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
    /// "Leave it in there", "don't set any alarm": a brain may take any words for a wish. Whoever
    /// names an hour along with a "not" may want it after all.
    bool isUnwanted(const Deed &deed, const QString &said) const;
    /// Whether there is no need to ask the user this.
    Task<bool> isWanted(QString question, DeedOrder order);
    /// What the user's words say against it, if anything, for the brain.
    QString doubtAbout(const Deed &deed, const RouteHints &hints) const;

private:
    Consent::Wish wishIn(const DeedOrder &order) const;
    const History::Entry *formerOf(Deed deed, const RouteHints &hints) const;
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

    std::optional<int> turn_; ///< in which the last deed was wanted
    WaitingDeeds waiting_;
};

} // namespace vebo
