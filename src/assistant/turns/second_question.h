#pragma once

#include "assistant/turns/user_wish.h"
#include "base/task.h"
#include "language/correction.h"

namespace vebo {

struct Services;

/// What a brain is asked a second time, since its answer leaves open what the user wants. It gets
/// one more chance to make itself clear, and one to do what it has forgotten.
class SecondQuestion {
public:
    SecondQuestion(Services &services, ToolBrain &brain, const RouteHints &hints)
        : services_(services)
        , brain_(brain)
        , wish_(hints)
        , isRestAsked_(isCorrected(hints.utterance)) {}

    /// What a brain says when nothing more is wanted. It is for nobody's ears.
    static constexpr const char *nothing = "NONE";

    /// From now on what isn't quite clear won't become clearer.
    bool isAsked() const { return isAsked_; }

    /// Nothing was called, though something is to be done: gives what stands of both answers.
    /// Nothing when the answer will do.
    Task<std::optional<TurnResult>> afterWords(TurnResult answer);
    /// The brain was told why `unclear` wasn't done. Gives what stands of both its answers.
    Task<TurnResult> afterCalls(TurnResult answer, QList<BrainAction> unclear);
    /// What else the user has said may want something, too. Gives what is to be done for that, or
    /// only what there is to say. Of the answer `before`, only `heard` was said.
    Task<TurnResult> forTheRest(TurnResult before, QString heard, QList<BrainAction> done,
                                QList<DeedOutcome> outcomes);

private:
    /// Who corrects something, or themselves, wants but one thing.
    static bool isCorrected(const QString &request);
    Task<TurnResult> ask(bool isSeen = true);
    Task<TurnResult> settle(TurnResult before);
    /// What stands when the brain has only talked, both times.
    TurnResult withoutDeed(const QString &first, const QString &second);

    Services &services_;
    ToolBrain &brain_;
    UserWish wish_;
    bool isAsked_ = false;
    bool isRestAsked_;
};

} // namespace vebo
