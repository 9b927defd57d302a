#include "assistant/turns/action_runner.h"

#include "assistant/services.h"
#include "assistant/turns/held_answer.h"
#include "assistant/turns/labelled_answer.h"
#include "assistant/turns/last_check.h"
#include "assistant/turns/user_wish.h"
#include "assistant/voice/thinking.h"
#include "base/characters.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "brains/tools/brain_loop.h"
#include "language/spoken_text.h"
#include "model/notch/notch.h"
#include "model/state/voice_state.h"

namespace vebo {

Task<> ActionRunner::finish(TurnResult result, ToolBrain &brain, RouteHints hints) {
    constexpr qsizetype mostActions = 12; // a model that repeats itself asks for hundreds
    constexpr int mostRounds = 8;
    const int request = hints.turn.value_or(0);
    const DeedWish::Kind wish = wishIn(hints);
    LastCheck check(brain, services_.brains.any, hints.said(), wish);
    CalledDeeds called(services_, performer_, brain, hints);
    const auto heard = [this] { // an answer is one speech, which grows
        return std::pair(services_.history.last(History::Kind::speech),
                         services_.history.lastSpeech());
    };
    DoneActions done; // for this request
    bool isCallAsked = false;
    for (int number = 1; number <= mostRounds; ++number) {
        if (!result.written.isEmpty())
            services_.result.showAnswer(withoutHidden(result.written));
        result.hasLostActions |= result.actions.size() > mostActions;
        result.actions.resize(std::min(result.actions.size(), mostActions));
        services_.turn.isInTalk = result.actions.isEmpty() && !result.hasLostActions;
        const bool isAnswered =
            wish == DeedWish::none && result.text.size() > HeldAnswer::longestWord;
        const auto heardBefore = heard();
        const auto round = co_await called.carryOut(result, isCallAsked);
        if (isAnswered && round.unclear.isEmpty() && !round.done.hasFailed() &&
            !round.done.hasRead()) {
            answer(result, request); // which may have told of the deeds
            result.isHeard = true;
        }
        done.actions += round.done.actions;
        done.outcomes += round.done.outcomes;
        const bool isServed = isAnswered || done.hasDeed() || round.done.hasRead();
        QList<BrainAction> doubtful = round.unclear;
        if (round.isUnwanted && !isServed && !isCallAsked) // maybe it is but a wrong hour
            for (const CalledDeeds::Question &question : round.questions)
                doubtful += question.action;
        if (!doubtful.isEmpty()) {
            isCallAsked = true;
            result = co_await askAgain(result, doubtful, brain, request);
            continue;
        }
        if (!round.questions.isEmpty() && !(round.isUnwanted && isServed))
            co_return ask(round.questions, isAnswered || result.isHeard ? QString() : result.text,
                          brain, hints);
        if (result.isHeard && !round.questions.isEmpty() &&
            co_await check.isTrue(result.text, round.done) == false)
            say(localized("Anzi no: questo non l'ho fatto.", "Actually, I haven't done that."),
                request);
        if (round.done.hasRead()) {
            const auto next = co_await followUp(done, brain, hints);
            if (!next)
                co_return;
            result = *next;
            if (!result.actions.isEmpty())
                check.beginAgain();
            continue;
        }
        if (!check.isNeeded(result, done)) {
            if (!isAnswered)
                answer(result, request);
            co_return;
        }
        result = co_await check.after(result, done, heard() == heardBefore);
        if (result.actions.isEmpty())
            co_return answer(result, request);
    }
    say(localized("Mi fermo qui: erano troppi passi.", "I've stopped: it took too many steps."),
        request);
}

/// For the same request
bool ActionRunner::hasJustSaid(const QString &answer) const {
    using enum History::Kind;
    const auto *last = services_.history.newest({speech, question, request});
    return last && last->kind == speech &&
           (' ' + last->about).endsWith(' ' + SpokenText::clean(answer));
}

void ActionRunner::answer(const TurnResult &result, int request) {
    const milliseconds readingTime(1000 * characterCount(result.text) / 22 + 2500);
    const QString whole = result.written.isEmpty() ? result.text : result.written;
    if (!result.isHeard) {
        const bool goesOn = !result.heard.isEmpty() && result.text.startsWith(result.heard);
        if (goesOn)
            say(result.text.sliced(result.heard.size()).trimmed(), request);
        else if (!hasJustSaid(result.text)) // as a deed tells of itself
            say(result.text, request);
    }
    if (!whole.isEmpty()) // with its lists and paragraphs
        services_.model.voice().setLastAnswer(withoutHidden(whole));
    if (result.written.isEmpty() && !result.text.isEmpty())
        services_.model.notch().showToast({result.text, "sparkle"},
                                          std::min<milliseconds>(readingTime, 9s));
    else if (result.text.isEmpty() && !result.written.isEmpty())
        say(localized("Ecco qui.", "Here it is."), request);
}

void ActionRunner::ask(QList<CalledDeeds::Question> questions, const QString &unheard,
                       ToolBrain &brain, const RouteHints &hints) {
    const auto [question, action] = questions.takeFirst();
    const auto leave = [=, this, &brain] { return goOn(goOnWithout(brain, hints)); };
    services_.confirmations.requestYes(
        question,
        [=, this, &brain] { return goOn(perform(action, questions, unheard, brain, hints)); },
        std::holds_alternative<deed::Look>(*action.deed) ? std::function<Task<>()>(leave)
                                                         : nullptr);
}

Task<> ActionRunner::goOn(Task<> work) {
    goingOn_.start(std::move(work));
    co_return;
}

Task<> ActionRunner::perform(BrainAction agreed, QList<CalledDeeds::Question> others,
                             QString unheard, ToolBrain &brain, RouteHints hints) {
    hints.turn = services_.turn.turn; // what comes then answers the yes
    const TurnResult result{
        .text = unheard, .actions = {agreed}, .isAgreed = true, .isHeard = false};
    if (others.isEmpty())
        co_return co_await finish(result, brain, hints);
    co_await CalledDeeds(services_, performer_, brain, hints).carryOut(result, true);
    ask(others, unheard, brain, hints);
}

Task<> ActionRunner::goOnWithout(ToolBrain &brain, RouteHints hints) {
    hints.turn = services_.turn.turn; // what comes then answers the no
    brain.record("not read: the user doesn't want that. Answer without it.");
    if (const auto next = co_await followUp({}, brain, hints))
        co_await finish(*next, brain, hints);
}

Task<TurnResult> ActionRunner::askAgain(TurnResult answer, QList<BrainAction> unclear,
                                        ToolBrain &brain, int request) {
    const Thinking thinking(services_.model, services_.turn);
    const auto next = co_await brain.followUp();
    TurnResult after = next && next->end != AnswerEnd::brokenOff ? *next : TurnResult();
    const bool isQuestion = after.text.endsWith('?'), isRefused = DeedWish::isRefusal(after.text);
    after.isHeard = false;
    if (!isQuestion && !isRefused) // it only says the same again
        std::tie(after.text, after.isHeard) = std::tie(answer.text, answer.isHeard);
    if (after.actions.isEmpty() && !isQuestion) {
        if (isRefused) // a part of it
            say(after.text, request);
        after = std::move(answer);
        after.actions = std::move(unclear);
    }
    co_return after;
}

Task<std::optional<TurnResult>> ActionRunner::followUp(DoneActions done, ToolBrain &brain,
                                                       RouteHints hints) {
    const int request = hints.turn.value_or(0);
    const QString found = BrainLoop::fallbackSpeech(done.outcomes);
    Thinking thinking(services_.model, services_.turn);
    HeldAnswer heard(wishIn(hints) != DeedWish::none, [&](const QString &sentence) {
        thinking.end();
        say(sentence, request);
    });
    auto next = co_await brain.followUp(heard.listener());
    if (next && next->end != AnswerEnd::brokenOff) {
        heard.settle(*next);
        if (const LabelledAnswer lines(next->text); lines.isLabelled) // as the check has wanted it
            next->text = lines.spoken();
        const bool saysNothing = next->actions.isEmpty() && next->written.isEmpty() &&
                                 next->text.size() <= HeldAnswer::longestWord;
        if (saysNothing && !found.isEmpty())
            next->text = found;
        co_return next;
    }
    say(heard.isHeard()    ? localized("La risposta si è interrotta, e non ho fatto altro.",
                                       "The answer broke off, and I haven't done anything more.")
        : !found.isEmpty() ? found
        : brain.isHeldBackByPrivacy() ? Brains::noPrivateBrainLine()
        : done.hasRead() ? localized("Ho letto il testo, ma adesso nessun modello risponde.",
                                     "I've read the text, but no model is answering now.")
                         : Brains::noAnswerLine(),
        request);
    co_return std::nullopt;
}

void ActionRunner::say(const QString &line, int request) {
    if (!line.isEmpty())
        services_.announcer.speakAnswer(line, request);
}

} // namespace vebo
