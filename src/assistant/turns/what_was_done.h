#pragma once

#include <algorithm>

#include "brains/tools/brain_action.h"
#include "model/deeds/deed_outcome.h"

class QDateTime;

namespace vebo {

struct TurnResult;
struct UserWish;

/// What was done for a request, one outcome for each action.
struct DoneActions {
    QList<BrainAction> actions;
    QList<DeedOutcome> outcomes;

    /// Without calls of what doesn't exist and what was only read or reckoned for the brain. Vebo
    /// has told of all others, also where they failed.
    qsizetype deeds() const;
    bool isAny(DeedOutcome::Kind kind) const;
    bool hasWritten() const; ///< a text, of which all orders may be
    bool hasRead() const { return std::ranges::any_of(outcomes, &DeedOutcome::hasAnswer); }
    /// Vebo has told why. Whatever the brain said beside its calls was said too early.
    bool hasFailed() const;
    /// As the user was told of them
    QString told() const;
    /// As the deeds were called, and as Vebo has told of them
    QString words() const;
    /// With the answer there is something for each wish, and every time that the user has named.
    bool serve(const UserWish &wish, const QString &answer, const QDateTime &now) const;
    /// What the user has said and the brain has passed on, but the deeds had no use for: "every
    /// week", "until five"
    QStringList unused(const UserWish &wish, const QDateTime &now) const;
};

/// What the user still waits for, a brain tells best.
QString questionBeforeTheEnd(const UserWish &wish, const DoneActions &done,
                             const TurnResult &answer, const QDateTime &now);

} // namespace vebo
