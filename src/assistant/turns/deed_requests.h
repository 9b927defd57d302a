#pragma once

#include <expected>

#include "assistant/turns/consent.h"
#include "assistant/turns/waiting_deeds.h"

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
    /// Changes what a brain wants to what it may want. Gives whether that is in doubt.
    bool examine(Deed &deed, DeedOrder &order);
    /// What the user is asked before; nothing where their words or a second opinion settle it.
    Task<std::expected<QString, DeedOutcome>> questionLeft(Deed &deed, bool isDoubtful,
                                                           Consent::Wish wish);
    Task<std::optional<bool>> opinionOf(QString question, Consent::Wish wish);

    Services &services_;
    DeedPerformer &performer_;
    WaitingDeeds waiting_;
};

} // namespace vebo
