#include "assistant/turns/action_runner.h"

#include "assistant/services.h"
#include "assistant/turns/consent.h"
#include "assistant/turns/deed_requests.h"
#include "assistant/turns/doubts.h"
#include "assistant/turns/held_answer.h"
#include "assistant/turns/labelled_answer.h"
#include "assistant/turns/second_question.h"
#include "assistant/turns/thinking.h"
#include "assistant/turns/told_beside.h"
#include "assistant/turns/wanted_calls.h"
#include "base/characters.h"
#include "base/log.h"
#include "base/one_of.h"
#include "base/text.h"
#include "brains/tools/brain_loop.h"
#include "brains/tools/brain_tools.h"
#include "language/deed_wish.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/text_request.h"
#include "language/vocabulary/matters.h"
#include "model/notch/notch.h"
#include "model/state/music_state.h"
#include "model/state/voice_state.h"

namespace vebo {

namespace {

/// Of one round. No request needs more, but a model that repeats itself asks for hundreds.
constexpr qsizetype mostActions = 12;

bool isLook(const BrainAction &action) {
    return action.deed && std::holds_alternative<deed::Look>(*action.deed);
}

/// "Volume 30%"
bool tellsItself(const BrainAction &action) {
    return action.deed && isOneOf<deed::Volume, deed::Brightness, deed::DarkMode, deed::Wifi,
                                  deed::Bluetooth, deed::Focus>(*action.deed);
}

bool isDone(const DeedOutcome &outcome) {
    return outcome.kind == DeedOutcome::Kind::done;
}

} // namespace

Task<> ActionRunner::finish(TurnResult result, ToolBrain &brain, RouteHints hints) {
    const int request = hints.turn.value_or(0);
    SecondQuestion second(services_, brain, hints, doLikely);
    if (const QString others = toldByOthers(hints); !others.isEmpty())
        brain.noteForeignText(others);
    const auto wasTold = [this] { // one answer is one speech, which grows
        return std::pair(services_.history.last(History::Kind::speech),
                         services_.history.lastSpeech());
    };
    DoneActions done; // in this request
    bool isInsisting = false;
    for (int number = 1;; ++number) {
        if (number == 1 && co_await hasYetToRead(result, hints))
            result = {.actions = {{"look", deed::Look{LookSource::selection}}},
                      .mayBeMisled = result.mayBeMisled,
                      .isHeard = false};
        if (!isInsisting) // else the user is asked
            leaveOutUnwanted(result, brain, hints);
        result.actions = withoutDoubles(withJoinedCalls(result.actions, services_), done.actions,
                                        services_.clock.now());
        for (BrainAction &action : result.actions)
            if (action.deed && action.problem.isEmpty() && !second.isCallAsked())
                doubt(action, result, hints);
        if (!result.written.isEmpty())
            services_.result.showAnswer(result.written);
        if (result.actions.size() > mostActions) {
            result.actions = result.actions.first(mostActions);
            result.hasLostActions = true;
        }
        services_.turn.isInTalk = result.actions.isEmpty() && !result.hasLostActions;
        const auto toldBefore = wasTold();
        const Round round = co_await carryOut(result, second.isCallAsked(), brain, hints);
        if (std::ranges::count(round.outcomes, DeedOutcome::Kind::askedBack, &DeedOutcome::kind) &&
            !result.isHeard && second.isAnswer(result.text)) { // and then comes the question
            answer(result, request);
            result.isHeard = true;
        }
        deeds_.ask();
        done.actions += result.actions.first(round.outcomes.size());
        done.outcomes += round.outcomes;
        if (!round.unclear.isEmpty()) {
            result = co_await second.afterCalls(result, round.unclear);
            continue;
        }
        if (!round.unread.isEmpty()) {
            say(BrainLoop::fallbackSpeech(round.outcomes), request);
            co_return askToRead(round, !result.text.isEmpty(), brain, hints);
        }
        if (std::ranges::any_of(round.outcomes, &DeedOutcome::hasAnswer)) {
            if (!BrainLoop::needsFollowUp(round.outcomes, number))
                co_return say(BrainLoop::fallbackSpeech(round.outcomes), request);
            const auto next = co_await followUp(brain, done.actions, round.outcomes, hints);
            if (!next)
                co_return;
            result = *next;
            continue;
        }
        const bool isSilent =
            wasTold() == toldBefore && std::ranges::all_of(round.outcomes, isDone);
        if (second.isSettled(result, done)) {
            if (round.outcomes.isEmpty() || (!isSilent && second.isAnswer(result.text) &&
                                             std::ranges::any_of(round.outcomes, isDone)))
                answer(result, request);
            else if (isSilent &&
                     !(isBareOkay(result.text) && std::ranges::any_of(result.actions, tellsItself)))
                sayOfDeeds(result, hints);
            else if (!result.isHeard && DeedWish::isRefusal(result.text)) // of a part of it
                say(toldBeside(result.text, UserWish(hints), true), request);
            if (!done.isAny(DeedOutcome::Kind::askedBack))
                say(second.undone(), request);
            co_return;
        }
        const bool isHeard = result.isHeard && !result.text.isEmpty();
        result = co_await second.beforeTheEnd(result, done);
        answer(result, request);
        if (result.actions.isEmpty()) {
            if (isSilent && !isHeard && result.text.isEmpty())
                sayOfDeeds({.actions = done.actions}, hints);
            co_return;
        }
        result.isHeard = true;
        isInsisting = true;
    }
}

Task<bool> ActionRunner::hasYetToRead(TurnResult result, RouteHints hints) {
    const bool isSaid = result.isHeard && !result.text.isEmpty();
    co_return !isSaid && result.actions.isEmpty() && !result.hasLostActions &&
        DeedWish::isAskedBackOrRefused(result.text) && Pointing(hints.said()).isAtTheClipboard() &&
        (co_await services_.frontText.selection()).has_value();
}

void ActionRunner::leaveOutUnwanted(TurnResult &result, ToolBrain &brain, const RouteHints &hints) {
    const QList<Clause> parts = UserWish(hints).parts; // "got the milk, what else is on the list?"
    if (!std::ranges::all_of(parts, &Clause::asks) || result.text.isEmpty())
        return;
    const DeedOrder order = orderOf(result, brain, hints);
    const OwnWords own(hints.said());
    const bool hasRead = !order.read.isEmpty();
    const auto isUnwanted = [&](const BrainAction &action) {
        if (!action.deed)
            return false;
        if (isOneOf<deed::WebSearch, deed::YoutubeSearch>(*action.deed)) // beside the answer itself
            return !own.say(V::called::searches);
        const bool isMild = // what can be taken back is done and told
            effectOf(*action.deed) <= Effect::reversible && !isOneOf<deed::Remember>(*action.deed);
        return (hasRead || !isMild) && deeds_.isDoubtful(*action.deed, order);
    };
    result.hasLostActions |= result.actions.removeIf(isUnwanted) > 0;
}

void ActionRunner::doubt(BrainAction &action, const TurnResult &result,
                         const RouteHints &hints) const {
    const bool isInPlace = // "no uncle Bob", for aunt Liz
        std::ranges::any_of(result.actions, [&action](const BrainAction &one) {
            return one.deed && &one != &action &&
                   isOneOf<deed::RemoveEntry, deed::CancelTimer, deed::TakeBack>(*one.deed);
        });
    if (!isInPlace && isUnwanted(*action.deed, hints.utterance, services_.clock.now())) {
        action.problem = localized("l'utente non lo vuole", "the user doesn't want that");
        action.deed.reset(); // unless the brain insists
    } else {
        action.problem = doubtAbout(*action.deed, hints, services_);
    }
}

DeedOrder ActionRunner::orderOf(const TurnResult &result, ToolBrain &brain,
                                const RouteHints &hints) const {
    return {.isByBrain = true,
            .said = result.text,
            .mayBeMisled = result.mayBeMisled || !brain.foreignTexts().isEmpty(),
            .read = brain.foreignTexts(),
            .hints = hints,
            .told = brain.told()};
}

void ActionRunner::answer(const TurnResult &result, int request) {
    if (!result.isHeard)
        say(result.text, request);
    if (const QString whole = result.written.isEmpty() ? result.text : result.written;
        !whole.isEmpty())
        services_.model.voice().setLastAnswer(whole); // with its lists and paragraphs
    if (result.written.isEmpty())
        show(result.text);
    else if (result.text.isEmpty())
        say(localized("Ecco qui.", "Here it is."), request);
}

void ActionRunner::sayOfDeeds(const TurnResult &result, const RouteHints &hints) {
    const bool isWritten = std::ranges::any_of(result.actions, [](const BrainAction &action) {
        return action.deed && isOneOf<deed::Write>(*action.deed);
    });
    const int request = hints.turn.value_or(0);
    if (isWritten && isTextForOthers(hints.said()))
        say(localized("Il testo è pronto: mandarlo tocca a te.",
                      "The text is ready: sending it is up to you."),
            request);
    else if (!result.isHeard || (isWritten && result.text.isEmpty()))
        say(isWritten ? localized("Ecco qui.", "Here it is.") : result.text, request);
}

Task<ActionRunner::Round> ActionRunner::carryOut(TurnResult &result, bool isLast, ToolBrain &brain,
                                                 RouteHints hints) {
    Round round;
    const OwnWords own(hints.said());
    for (BrainAction &action : result.actions) {
        const Effect effect = action.deed ? effectOf(*action.deed) : Effect::none;
        const bool isClear =
            action.problem.isEmpty() || (action.deed && effect == Effect::none) || isLast;
        if (!round.unclear.isEmpty() || !isClear) {
            brain.record({round.unclear.isEmpty()
                              ? localized("non fatto: ", "not done: ") + action.problem
                              : localized("non ancora fatto: richiamalo dopo quello di prima",
                                          "not done yet: call it again after the one before it")});
            round.unclear += action;
            continue;
        }
        const bool isGrave = effect == Effect::taking || effect == Effect::lasting;
        if (!action.problem.isEmpty() && isGrave &&
            std::ranges::any_of(action.unused, [&own](const QString &field) {
                return own.tellOf(field.section(": ", 1));
            }))
            action.deed.reset();
        if (asksForLater(action, hints.said()))
            action.deed.reset();
        DeedOrder order = orderOf(result, brain, hints);
        for (const BrainAction &other : std::as_const(result.actions))
            if (&other != &action)
                order.beside += other.call + ' ';
        DeedOutcome outcome{.text = "not read: the user is asked first",
                            .kind = DeedOutcome::Kind::askedBack};
        const auto question =
            action.deed && !result.mayRead
                ? Consent::readingQuestion(*action.deed, {.mayBeMisled = order.mayBeMisled,
                                                          .said = hints.said(),
                                                          .justDone = services_.history.things()})
                : std::nullopt;
        if (question &&
            !co_await deeds_.isWanted(Consent::reading(*action.deed).value_or(*question), order)) {
            round.unread.append(action);
            round.questions.append(*question);
        } else {
            const auto reading = action.deed ? Consent::reading(*action.deed) : std::nullopt;
            if (reading && order.mayBeMisled)
                services_.model.notch().showToast({*reading, "text.viewfinder"}, 2500ms);
            brain.notePrivate({action}); // before its outcome enters the conversation
            const QString former =       // which the brain was told of
                isLast && action.deed && isOneOf<deed::Alarm>(*action.deed)
                    ? formerOf(*action.deed, hints, services_)
                    : QString();
            outcome = co_await perform(action, order);
            if (!former.isEmpty() && isDone(outcome))
                say(localized("C'è ancora anche: «%1»", "There is still this, too: “%1”")
                        .arg(former),
                    hints.turn.value_or(0));
            if (outcome.hasAnswer() && readsOf(*action.deed) != Reads::nothing &&
                (isLook(action) || DeedWish::mayBeIn(outcome.text)))
                brain.noteForeignText(outcome.text);
        }
        brain.record({BrainLoop::observation(outcome, action, userLanguage()) +
                      (action.problem.isEmpty() ? QString() : '\n' + action.problem)});
        round.outcomes.append(outcome);
    }
    co_return round;
}

void ActionRunner::askToRead(const Round &round, bool hasAnswered, ToolBrain &brain,
                             const RouteHints &hints) {
    const auto read = [this, &brain, unread = round.unread](const RouteHints &hints) {
        return finish({.actions = unread, .mayBeMisled = true, .mayRead = true}, brain, hints);
    };
    const auto leave = [this, &brain, unread = round.unread](const RouteHints &hints) {
        return goOnWithout(unread, brain, hints);
    };
    services_.confirmations.requestYes(
        round.questions.join(' '), [=, this] { return goOn(read, hints); },
        hasAnswered ? std::function<Task<>()>() : [=, this] { return goOn(leave, hints); });
}

Task<> ActionRunner::goOn(std::function<Task<>(const RouteHints &)> work, RouteHints hints) {
    hints.turn = services_.turn.turn; // what comes then answers the yes or no
    goingOn_.start(work(hints));
    co_return;
}

Task<> ActionRunner::goOnWithout(QList<BrainAction> unread, ToolBrain &brain, RouteHints hints) {
    brain.record({"not read: the user doesn't want that. Answer without it."});
    const DeedOutcome left{.text = {},
                           .answer = localized("Ok, lascio stare.", "Okay, I'll leave it.")};
    if (const auto next = co_await followUp(brain, unread, {left}, hints))
        co_await finish(*next, brain, hints);
}

QString ActionRunner::toldByOthers(const RouteHints &hints) const {
    QStringList texts = hints.pasted;
    if (const auto playing = services_.model.music().nowPlaying();
        playing && playing->playing && DeedWish::mayBeIn(playing->line()))
        texts += playing->line();
    for (const Exchange &exchange : services_.history.exchanges())
        if (exchange.holdsForeignText)
            texts += exchange.did;
    return texts.join('\n');
}

Task<DeedOutcome> ActionRunner::perform(BrainAction action, DeedOrder order) {
    if (action.deed)
        return deeds_.perform(*action.deed, std::move(order));
    qCWarning(assistantLog, "unknown tool %s", qPrintable(action.tool));
    return ready(DeedOutcome::failed("not done: there is no such tool, or its arguments are wrong",
                                     DeedOutcome::Kind::notFound));
}

Task<std::optional<TurnResult>> ActionRunner::followUp(ToolBrain &brain, QList<BrainAction> actions,
                                                       QList<DeedOutcome> outcomes,
                                                       const RouteHints &hints) {
    const int request = hints.turn.value_or(0);
    Thinking thinking(services_.model, services_.turn);
    HeldAnswer heard(UserWish(hints).kind != DeedWish::none, [&](const QString &sentence) {
        thinking.end();
        say(sentence, request);
    });
    const QStringList tools =
        BrainLoop::followUpTools(actions, TextRequest::asksForText(hints.utterance));
    auto next = co_await brain.followUp(tools, heard.listener());
    if (next && next->end != AnswerEnd::brokenOff) {
        const bool hasCalled = !next->actions.isEmpty(); // some do so for what they have got
        next->actions = withoutDoubles(next->actions, actions, services_.clock.now());
        next->isHeard = heard.isHeard();
        if (next->isHeard || !next->actions.isEmpty() || !next->written.isEmpty() ||
            !(hasCalled || next->text.isEmpty() || next->text == "NONE"))
            co_return next;
    }
    if (heard.isHeard())
        say(localized("La risposta si è interrotta, e non ho fatto altro.",
                      "The answer broke off, and I haven't done anything more."),
            request);
    else if (brain.isHeldBackByPrivacy() && std::ranges::any_of(actions, isLook))
        say(Brains::noPrivateBrainLine(), request);
    else
        say(BrainLoop::fallbackSpeech(outcomes), request);
    co_return std::nullopt;
}

void ActionRunner::say(const QString &line, int request) {
    if (!line.isEmpty())
        services_.announcer.speakAnswer(line, request);
}

void ActionRunner::show(const QString &answer) {
    const milliseconds readingTime(1000 * characterCount(answer) / 22 + 2500);
    if (!answer.isEmpty())
        services_.model.notch().showToast({answer, "sparkle"},
                                          std::min<milliseconds>(readingTime, 9s));
}

} // namespace vebo
