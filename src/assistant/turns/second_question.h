#pragma once

#include <functional>

#include "assistant/turns/labelled_answer.h"
#include "assistant/turns/user_wish.h"
#include "base/task.h"
#include "brains/tool_brain.h"

namespace vebo {

struct Services;

/// What was done for a request, one outcome for each action.
struct DoneActions {
    QList<BrainAction> actions;
    QList<DeedOutcome> outcomes;

    /// Without calls of what doesn't exist and what was only read or reckoned for the brain. Vebo
    /// has told of all others, also where they failed.
    qsizetype deeds() const {
        return actions.size() - std::ranges::count_if(actions, &BrainAction::isUnknown) -
               std::ranges::count_if(outcomes, &DeedOutcome::hasAnswer);
    }
    bool isAny(DeedOutcome::Kind kind) const {
        return std::ranges::count(outcomes, kind, &DeedOutcome::kind) > 0;
    }
    /// Vebo has told why. Whatever the brain said beside its calls was said too early.
    bool hasFailed() const;
};

/// Whether it is called for an hour, at which it can't be done: "turn the Wi-Fi off in an hour".
bool asksForLater(const BrainAction &action, const QString &said);

/// What a brain is asked beyond the request: once what it meant by a call, and once, before the
/// end, what the user still waits for. For that it gets the facts, and tells apart itself what it
/// has answered, can't do or must know.
class SecondQuestion {
public:
    /// `doLikely`: what is left when nothing comes of the brain's answers
    SecondQuestion(Services &services, ToolBrain &brain, const RouteHints &hints,
                   const std::function<bool(const RouteHints &)> &doLikely)
        : services_(services)
        , brain_(brain)
        , wish_(hints)
        , doLikely_(std::bind_front(doLikely, hints)) {}

    /// Whether the user has asked for words, and these are more than "Will do!"
    bool isAnswer(const QString &text) const;
    /// From now on what isn't quite clear won't become clearer.
    bool isCallAsked() const { return isCallAsked_; }
    /// The brain was told why `unclear` wasn't done. Gives what stands of both its answers.
    Task<TurnResult> afterCalls(TurnResult answer, QList<BrainAction> unclear);

    /// Whether nothing can be missing, so that the brain need not be asked.
    bool isSettled(const TurnResult &answer, const DoneActions &done) const;
    /// Gives what is still to be done, and what the user is to hear of all that was answered.
    Task<TurnResult> beforeTheEnd(TurnResult answer, DoneActions done);
    /// Told last of all, after the deeds of that answer: what it has forgotten.
    const QString &undone() const { return undone_; }

private:
    Task<TurnResult> ask(bool isSeen);
    LabelledAnswer heardOf(const TurnResult &second, const TurnResult &first,
                           const DoneActions &done) const;
    QString forgottenIn(const DoneActions &done, bool hasCalled) const;
    QString nothingDone(const DoneActions &done, const QString &said) const;

    Services &services_;
    ToolBrain &brain_;
    UserWish wish_;
    std::function<bool()> doLikely_;
    bool isCallAsked_ = false;
    bool isEndAsked_ = false;
    QString undone_;
};

} // namespace vebo
