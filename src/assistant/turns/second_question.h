#pragma once

#include <functional>

#include "assistant/turns/labelled_answer.h"
#include "assistant/turns/user_wish.h"
#include "assistant/turns/what_was_done.h"
#include "base/task.h"
#include "brains/tool_brain.h"

namespace vebo {

struct Services;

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

    /// From now on what isn't quite clear won't become clearer.
    bool isCallAsked() const { return isCallAsked_; }
    /// The brain was told why `unclear` wasn't done. Gives what stands of both its answers.
    Task<TurnResult> afterCalls(TurnResult answer, QList<BrainAction> unclear);

    /// Whether nothing can be missing, so that the brain need not be asked.
    bool isSettled(const TurnResult &answer, const DoneActions &done) const;
    /// Gives what is still to be done, and what the user is to hear of all that was answered.
    Task<TurnResult> beforeTheEnd(TurnResult answer, DoneActions done);
    /// Told last of all, where the brain doesn't say so: what was left out.
    QString undone(const DoneActions &done) const;

private:
    Task<TurnResult> ask(bool isSeen);
    /// The brain says so, or has found out what they are about.
    static bool isAskedFor(const LabelledAnswer &lines, const DoneActions &done) {
        return !done.hasFailed() && (lines.areWordsEnough || done.hasRead() ||
                                     (lines.isLabelled && !lines.answer.isEmpty()));
    }
    /// The user changes their mind about something that was just made or changed.
    bool isAboutWhatStands() const;
    QString heardLast(const LabelledAnswer &lines, const TurnResult &second,
                      const TurnResult &first, const DoneActions &done) const;

    Services &services_;
    ToolBrain &brain_;
    UserWish wish_;
    std::function<bool()> doLikely_;
    bool isCallAsked_ = false;
    bool isEndAsked_ = false;
    bool isConfirmed_ = false; ///< that all is done, or only words were wanted
    bool hasCalled_ = false;   ///< when it was asked what is missing
    QString heard_;            ///< by then
};

} // namespace vebo
