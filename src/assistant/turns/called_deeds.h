#pragma once

#include "assistant/turns/deed_requests.h"
#include "brains/tool_brain.h"

namespace vebo {

struct Services;

/// The calls that a brain makes for one request: what of them is done, in their order.
class CalledDeeds {
public:
    CalledDeeds(Services &services, DeedRequests &deeds, ToolBrain &brain, const RouteHints &hints)
        : services_(services)
        , deeds_(deeds)
        , brain_(brain)
        , hints_(hints) {}

    /// What a mere question can't want, unless the brain insists.
    Task<> leaveOutUnwanted(TurnResult &result) const;
    /// What the user's words speak against goes back to the brain.
    void doubt(TurnResult &result) const;

    /// What a round has found out.
    struct Round {
        QList<DeedOutcome> outcomes;
        QList<BrainAction> unread;  ///< which the user is to allow
        QStringList questions;      ///< for that
        QList<BrainAction> unclear; ///< one that went back to the brain, and all that follow it
    };
    /// `isLast`: what isn't quite clear won't become clearer.
    Task<Round> carryOut(TurnResult &result, bool isLast);

private:
    void doubt(BrainAction &action, const TurnResult &result) const;
    void readInstead(BrainAction &action) const;
    /// What the user is to be asked before it reads something of theirs.
    Task<std::optional<QString>> questionBeforeReading(Deed deed, DeedOrder order) const;
    DeedOrder orderOf(const TurnResult &result) const;
    void tellThatItIsOnce(const Round &round, const TurnResult &result) const;
    Task<DeedOutcome> perform(BrainAction action, DeedOrder order);

    Services &services_;
    DeedRequests &deeds_;
    ToolBrain &brain_;
    const RouteHints hints_;
};

} // namespace vebo
