#pragma once

#include "assistant/turns/brain_words.h"
#include "assistant/turns/called_deeds.h"

namespace vebo {

/// Where something may be missing at the end of a request, its brain is asked once what the user
/// still waits for: a wish that it has forgotten, a deed that it has only claimed, one that has
/// failed. Free services allow few questions a minute, so an ordinary request ends without it.
class LastCheck {
public:
    /// The `witness` has read nothing that could mislead it.
    LastCheck(ToolBrain &brain, Brain &witness, QString said)
        : brain_(brain)
        , witness_(witness)
        , said_(std::move(said)) {}

    /// `hasLostActions`: the brain has asked for more, which nobody could read.
    bool isNeeded(const BrainWords &words, const DoneActions &done, bool hasLostActions) const;
    /// A wish may be left over.
    bool mayLack(const DoneActions &done) const;
    /// What it has brought the brain to read leads to more deeds, and to more words about them.
    void beginAgain() { isAsked_ = false; }
    bool isAsked() const { return isAsked_; }
    /// And no model has answered: nobody knows what is missing.
    bool isUnanswered() const { return isUnanswered_; }
    /// Gives what is still to be done, and `words` what is still to be said.
    Task<TurnResult> ask(BrainWords &words, DoneActions done);
    /// Whether an answer calls nothing done that isn't; nothing where that isn't clear.
    Task<std::optional<bool>> isTrue(QString answer, DoneActions done) const;

private:
    QString question(const BrainWords &words, const DoneActions &done) const;

    ToolBrain &brain_;
    Brain &witness_;
    const QString said_;
    bool isAsked_ = false;
    bool isUnanswered_ = false;
};

} // namespace vebo
