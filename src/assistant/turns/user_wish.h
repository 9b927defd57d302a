#pragma once

#include "brains/tool_brain.h"
#include "language/deed_wish.h"
#include "model/jobs/route_hints.h"

namespace vebo {

/// Whether a request wants something done, and whether a brain's answer sees to that.
struct UserWish {
    DeedWish::Kind kind;
    QString said;

    explicit UserWish(const RouteHints &hints);

    bool mayBeDeed() const { return kind != DeedWish::none; }
    /// A deed needs a call, a question or a refusal, and no words about it.
    bool isServedBy(const TurnResult &answer) const;
    /// Whether an answer tells nothing but that something is done: "Your alarm is set", "Sure!" To
    /// an order it can't tell anything else.
    bool isOnlyClaimedBy(const QString &answer) const;
};

} // namespace vebo
