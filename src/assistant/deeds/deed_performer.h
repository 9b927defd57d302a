#pragma once

#include <expected>

#include "assistant/deeds/deed_dispatch.h"
#include "base/completion.h"

namespace vebo {

/// Does whatever Vebo can do, for the rules of the language and for the brains alike.
class DeedPerformer {
public:
    DeedPerformer(Services &services, AgentRouter &router)
        : services_(services)
        , dispatch_(services, router) {}

    /// The deed to just the thing that is meant, by its own words and by what the user has said for
    /// it. Or why there is none: they were told, or asked which.
    Task<std::expected<Deed, DeedOutcome>> find(Deed deed, QString said) const;
    /// What has gone wrong was told by the time it ends. A deed under way is finished also when
    /// nobody waits for it any more, unless it only looks something up.
    Task<DeedOutcome> perform(Deed deed, DeedOrder order);
    Task<DeedOutcome> takeBack(const History::Entry &done, History::Extent extent) {
        return dispatch_.takeBack(done, extent);
    }

private:
    Task<> complete(Task<DeedOutcome> deed, Completion<DeedOutcome> end);
    void note(const Deed &deed, const DeedOutcome &outcome);

    Services &services_;
    DeedDispatch dispatch_;
    TaskGroup running_;
};

} // namespace vebo
