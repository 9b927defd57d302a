/*
 * Takes a request to the model and keeps the shared conversation in step with it. The request is
 * sent beside the history and enters it only when an answer has come or the wait was cut short.
 * Then finish sorts the calls, notes them in the history and returns them as actions. The caller
 * reports the outcomes through record, in the order of those actions, and followUp lets the model
 * go on from them, still with the request_ and text_ of the request.
 */
#include "brains/tool_brain.h"

#include <QScopeGuard>

#include "base/one_of.h"
#include "base/stable_sort.h"
#include "brains/tools/brain_loop.h"
#include "brains/tools/brain_tools.h"
#include "language/agreement.h"
#include "language/deed_wish.h"
#include "language/offer.h"

namespace vebo {

ChatMessage ToolBrain::message(const QString &request, const Situation &live) {
    history_.noteForeign(live.others);
    const QString words = localized("\n\nRICHIESTA: ", "\n\nREQUEST: ") + request;
    return {.content = live.whole + words, .openContent = live.open + words};
}

Task<std::optional<TurnResult>> ToolBrain::answer(QString text, Situation live, Privacy privacy,
                                                  SentenceHandler onSentence) {
    const QList<ChatMessage> before = history_.messages(clock_.now());
    request_ = text;
    // A mere yes doesn't say what is wanted, so the offer in the last message joins request_, from
    // which finish makes the actions. With no conversation yet, min gives 0 and nothing is added.
    if (Agreement::agrees(Request(text).words())) // to "shall I wake you in twenty minutes?"
        for (const ChatMessage &message : before.last(std::min<qsizetype>(before.size(), 1)))
            request_ += '\n' + Offer::lastIn(message.content);
    text_ = TextInAnswer(text, before);
    const ChatMessage request = message(text, live);
    QStringList heard;
    // Whoever cuts it short may want to hear the rest after all, or to have it in another way.
    auto keepWhatWasHeard = qScopeGuard([&] {
        // Runs when the coroutine is destroyed while it waits; heard and request are declared
        // earlier and so still exist. A wish for a deed of which nothing was heard leaves no turn
        // behind. Other requests are kept with the sentences heard, or with "…" for none.
        if (heard.isEmpty() && DeedWish::of(text) != DeedWish::none)
            return; // nobody wants it done any more
        begin(request, privacy);
        history_.assistant(heard.isEmpty() ? "…" : heard.join(' '), {});
    });
    const auto answer =
        co_await read(history_.messages(clock_.now(), privacy) + QList<ChatMessage>{request},
                      privacy, [&](const QString &sentence) {
                          heard += sentence;
                          onSentence(sentence);
                      });
    // From here on nothing was cut short. Without an answer no turn is begun, even if some
    // sentences were heard.
    keepWhatWasHeard.dismiss();
    if (!answer)
        co_return std::nullopt;
    begin(request, privacy);
    co_return finish(*answer);
}

Task<std::optional<TurnResult>> ToolBrain::followUp(SentenceHandler onSentence) {
    const Privacy privacy = history_.isGuarded() ? Privacy::nobodyWhoLogs : Privacy::anybody;
    const QList<ChatMessage> earlier = history_.messages(clock_.now(), privacy);
    // Only outcomes that the model hasn't answered yet give it a reason to go on.
    if (earlier.isEmpty() || earlier.last().role != ChatMessage::Role::tool)
        co_return std::nullopt;
    // Another turn may begin during the wait. The answer would then land in the wrong turn, so it
    // is dropped.
    const int turn = history_.begunTurns();
    auto answer = co_await read(earlier, privacy, std::move(onSentence));
    if (!answer || turn != history_.begunTurns())
        co_return std::nullopt;
    // Lost calls count as an answer even without words, for the caller learns of them through
    // hasLostActions.
    if (answer->isEmpty() && !answer->hasLostCalls)
        co_return std::nullopt;
    co_return finish(*answer);
}

void ToolBrain::record(const BrainAction &action, const DeedOutcome &outcome) {
    if (BrainLoop::tellsPrivate(action, outcome))
        history_.notePrivate();
    // The marked text becomes the one that a later answer may be a version of, so followUp can
    // take such an answer as a text.
    if (action.deed == Deed(deed::Look{LookSource::selection}) &&
        outcome.kind == DeedOutcome::Kind::done)
        text_.noteMarked(outcome.text);
    const QString observation = BrainLoop::observation(outcome, action, userLanguage());
    history_.tool(action.problem.isEmpty() ? observation : observation + '\n' + action.problem);
}

Task<std::optional<ModelAnswer>> ToolBrain::read(QList<ChatMessage> messages, Privacy privacy,
                                                 SentenceHandler onSentence) {
    // Settled before the wait, as it decides whether the model gets a listener. If it gets none,
    // the words are handed on in one piece below, without the text that take has made into a call.
    const bool mayBeText = text_.mayCome();
    auto answer = co_await askModel(messages, BrainTools::definitions(userLanguage()), privacy,
                                    mayBeText ? SentenceHandler() : onSentence);
    if (!answer || !mayBeText)
        co_return answer;
    text_.complete(answer->calls);
    if (!answer->calls.isEmpty() || answer->hasLostCalls)
        co_return answer;
    answer->words = text_.take(answer->words, answer->calls);
    if (const QString said = answer->spoken(); !said.isEmpty())
        onSentence(said);
    co_return answer;
}

void ToolBrain::begin(const ChatMessage &request, Privacy privacy) {
    history_.beginTurn(request.content, clock_.now(), request.openContent);
    // followUp looks at this guard to choose the privacy of its own question.
    if (privacy != Privacy::anybody && history_.isPrivate())
        history_.guard();
}

TurnResult ToolBrain::finish(ModelAnswer answer) {
    // What an answer ends is what was there before it; how long a timer runs is told at the end.
    stableSort(answer.calls, [this](const ToolCall &call) {
        // Equal ranks keep their order: status, new timer, cancel becomes cancel, new timer,
        // status. Calls that aren't understood rank 1, and first() needs an entry for them as
        // well. The sorting comes before the history is written, so that calls, actions and
        // recorded outcomes share one order.
        const auto deed = BrainTools::actions({call}, clock_.now(), request_).first().deed;
        return !deed                                                                  ? 1
               : isOneOf<deed::CancelTimer, deed::RemoveEntry, deed::TakeBack>(*deed) ? 0
               : isOneOf<deed::TimerStatus>(*deed)                                    ? 2
                                                                                      : 1;
    });
    history_.assistant(answer.words, answer.calls);
    return {.text = answer.spoken(),
            .actions = BrainTools::actions(answer.calls, clock_.now(), request_),
            .hasLostActions = answer.hasLostCalls,
            .end = answer.end,
            .written = answer.written()};
}

} // namespace vebo
