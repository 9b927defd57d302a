#pragma once

#include "assistant/turns/deed_performer.h"

namespace vebo {

class Confirmations;

/// What a brain wants until the user has said yes: one answer is for all that was asked about. What
/// follows in the same request waits with it and needs no question.
class WaitingDeeds {
public:
    WaitingDeeds(Services &services, DeedPerformer &performer)
        : services_(services)
        , performer_(performer) {}

    /// Something of this request waits.
    bool isWaiting(const DeedOrder &order) const;
    /// Without a question it only waits for what came before it.
    DeedOutcome add(const Deed &deed, const QString &question, const DeedOrder &order);
    /// Once all of an answer is known
    void ask();

private:
    Task<> doAll(QList<Deed> deeds);
    /// After a no: what needed no question. Whether it was only wanted together with the other is
    /// asked where it takes something away or is about the same thing.
    Task<> doOthers();

    Services &services_;
    DeedPerformer &performer_;
    std::optional<int> request_;
    int lastRequest_ = 0; ///< made before the question came
    DeedOrder order_;
    QStringList questions_;
    QList<Deed> deeds_, doubtful_;
    bool isAsked_ = true;
};

} // namespace vebo
