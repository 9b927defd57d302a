#pragma once

#include "brains/tool_brain.h"
#include "language/clause.h"
#include "language/deed_wish.h"
#include "model/jobs/route_hints.h"

namespace vebo {

class History;

/// Whether a request wants something done, and whether a brain's answer sees to that.
struct UserWish {
    DeedWish::Kind kind;
    QString said;
    QString latest;   ///< without what it completes
    bool isForOthers; ///< "tell Anna that I'm late", which Vebo can only write

    explicit UserWish(const RouteHints &hints);

    bool mayBeDeed() const { return kind != DeedWish::none; }
    /// What an answer says before it calls a tool would be a claim or a guess. `history` tells what
    /// "is there rice on it?" may be about.
    bool mayNeedTool(const History &history) const;
    /// A deed needs a call, a question or a refusal, and no words about it.
    bool isServedBy(const TurnResult &answer) const;
    /// They only want to know something, and learn it: whatever else the brain would do is no wish
    /// of theirs.
    bool isAnsweredBy(const TurnResult &answer) const;
    /// The parts of the request, of several, that neither the deeds, as they were called and told
    /// of, nor the answer has seen to.
    QList<Clause> partsWithout(const QStringList &deeds, const QString &answer) const;
    /// Whether an answer without a call can't be true, or tells nothing. `isInsistedOn`: the brain
    /// was asked again, and says that nothing else is wanted, which can't be of an order.
    bool isOnlyClaimedBy(const QString &answer, bool isInsistedOn = false) const;
};

/// "Noted!", "I'll remind you", "la sveglia è impostata": it tells what Vebo does, and so is only
/// true where that was done.
bool tellsOfDeed(const QString &answer);

} // namespace vebo
