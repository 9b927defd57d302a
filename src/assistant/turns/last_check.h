#pragma once

#include "assistant/turns/called_deeds.h"
#include "language/deed_wish.h"

namespace vebo {

/// Before a request ends its brain is asked once what the user still waits for: a wish that it has
/// forgotten, a deed that it has only claimed, what stands there twice. Vebo tells of deeds itself,
/// so of the brain's words only those are heard that it gives then. Where it calls a tool instead,
/// it is asked once more for the words.
class LastCheck {
public:
    /// The `witness` has read nothing that could mislead it.
    LastCheck(ToolBrain &brain, Brain &witness, QString said, DeedWish::Kind wish)
        : brain_(brain)
        , witness_(witness)
        , said_(std::move(said))
        , wish_(wish) {}

    /// Where something was done or read, and where the words may have been an order.
    bool isNeeded(const TurnResult &answer, const DoneActions &done) const;
    /// What it has brought the brain to read leads to more deeds, and to more words about them.
    void beginAgain() { isAsked_ = false; }
    /// Gives what is still to be done, and what is to be heard. `isUntold`: what was done is
    /// neither heard nor seen yet.
    Task<TurnResult> after(TurnResult answer, DoneActions done, bool isUntold);
    /// Whether an answer calls nothing done that isn't; nothing where that isn't clear.
    Task<std::optional<bool>> isTrue(QString answer, DoneActions done) const;

private:
    QString question(const TurnResult &answer, const DoneActions &done) const;
    Task<QString> heard(TurnResult next, TurnResult answer, DoneActions done, bool isUntold) const;

    ToolBrain &brain_;
    Brain &witness_;
    const QString said_;
    const DeedWish::Kind wish_;
    bool isAsked_ = false;
    QString unheard_; ///< the answer in whose place it has called a tool
};

} // namespace vebo
