#pragma once

#include <map>

#include "assistant/deeds/deed_performer.h"
#include "assistant/turns/consent.h"
#include "brains/tool_brain.h"

namespace vebo {

/// What was done for a request, with one outcome for each action.
struct DoneActions {
    QList<BrainAction> actions;
    QList<DeedOutcome> outcomes;
    QStringList refused = {}; ///< by the user

    void add(const BrainAction &action, const DeedOutcome &outcome) {
        actions += action;
        outcomes += outcome;
    }
    /// It has waited for the user's answer: what they agree to is done anew.
    void settle(const BrainAction &asked, const QString &question, bool isAgreed);
    bool hasRead() const { return std::ranges::any_of(outcomes, &DeedOutcome::hasAnswer); }
    /// And not only read or reckoned something for the brain
    bool hasDeed() const;
    bool hasFailed() const;
    /// One of them waits for the user, or nobody wants it
    bool isLeft() const;
    QStringList deeds() const;
    /// And what the user didn't want, for whoever judges words about all that
    QStringList settled() const { return deeds() + refused; }
    /// What the user has heard of all actions, also of those that they were asked about
    QString told() const;
};

/// Carries out the calls of one answer of a brain, as they stand and in their order.
class CalledDeeds {
public:
    CalledDeeds(Services &services, DeedPerformer &performer, ToolBrain &brain,
                const RouteHints &hints)
        : services_(services)
        , performer_(performer)
        , consent_(services)
        , brain_(brain)
        , hints_(hints) {}

    struct Question {
        QString text;
        BrainAction action;      ///< which waits for the user's yes
        bool isUnwanted = false; ///< says the judge
    };
    struct Round {
        DoneActions done;
        QList<BrainAction> unclear; ///< one that went back to the brain, and all that follow it
        QList<Question> questions;
        bool isUnwanted = true; ///< all that is asked about, says the judge
    };
    /// `isLast`: what wasn't understood won't become clearer.
    Task<Round> carryOut(TurnResult result, bool isLast);

private:
    using FoundDeed = std::expected<Deed, DeedOutcome>;
    using FoundDeeds = std::map<qsizetype, FoundDeed>; ///< by the place of their actions

    /// The judge is asked once about several, where all of them can be found before any is done.
    Task<FoundDeeds> judgeTogether(QList<BrainAction> actions, QString others);
    Task<DeedOutcome> perform(BrainAction action, std::optional<FoundDeed> found, TurnResult result,
                              QString others, Round &round);

    Services &services_;
    DeedPerformer &performer_;
    Consent consent_;
    ToolBrain &brain_;
    const RouteHints hints_;
};

} // namespace vebo
