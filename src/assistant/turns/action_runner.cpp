#include "assistant/turns/action_runner.h"

#include <QRegularExpression>

#include "assistant/assistant_log.h"
#include "assistant/services.h"
#include "assistant/turns/consent.h"
#include "assistant/turns/deed_requests.h"
#include "assistant/turns/held_answer.h"
#include "assistant/turns/joined_calls.h"
#include "assistant/turns/second_question.h"
#include "assistant/turns/thinking.h"
#include "base/characters.h"
#include "base/one_of.h"
#include "base/text.h"
#include "brains/tools/brain_loop.h"
#include "brains/tools/brain_tools.h"
#include "language/duration_parser.h"
#include "language/own_words.h"
#include "language/pointing.h"
#include "language/sentence_splitter.h"
#include "language/text_request.h"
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

/// What to say when not all was done that the brain has asked for, or an empty text.
QString shortfall(const TurnResult &result, bool isAnnounced) {
    if (!result.hasLostActions && std::ranges::none_of(result.actions, &BrainAction::isUnknown))
        return {};
    if (!std::ranges::all_of(result.actions, &BrainAction::isUnknown))
        return localized("Ne ho fatto solo una parte.", "I did only part of that.");
    if (!isAnnounced)
        return localized("Questo non riesco a farlo.", "I can't do that.");
    return localized("Anzi no: non sono riuscito a farlo.", "Actually, I couldn't do that.");
}

/// Some models ask for the same alarm twice. A volume may go down by two steps.
void leaveOutDoubles(QList<BrainAction> &actions) {
    for (qsizetype last = actions.size() - 1; last > 0; --last)
        if (auto deed = actions[last].deed;
            deed && (isOneOf<deed::Alarm>(*deed) || nameIn(*deed)) &&
            std::ranges::count(actions.first(last), deed, &BrainAction::deed) > 0)
            actions.removeAt(last);
}

/// Of "to: Anna" what people understand
QStringList values(QStringList fields) {
    for (QString &field : fields)
        field = field.section(": ", 1);
    return fields;
}

/// "Half an hour" for 30
bool saysLength(const QString &said, int count) {
    const int seconds = DurationParser::seconds(said).value_or(0);
    return count > 0 && (seconds == count || seconds == 60 * count || seconds == 3600 * count);
}

} // namespace

Task<> ActionRunner::finish(TurnResult result, ToolBrain &brain, RouteHints hints) {
    const int request = hints.turn.value_or(0);
    SecondQuestion second(services_, brain, hints);
    if (isToldByOthers(hints))
        brain.noteForeignText();
    QList<BrainAction> done; // in this request
    bool isAnnounced = false;
    for (int number = 1;; ++number) {
        isAnnounced = isAnnounced || (result.isHeard && !result.text.isEmpty());
        if (done.isEmpty() && !second.isAsked() && co_await hasYetToRead(result, hints))
            result = {.actions = {{"look", deed::Look{LookSource::selection}}},
                      .mayBeMisled = result.mayBeMisled,
                      .isHeard = false};
        if (done.isEmpty())
            if (const auto next = co_await second.afterWords(result))
                result = *next;
        leaveOutUnasked(result, brain, hints);
        if (!result.written.isEmpty())
            services_.result.showAnswer(result.written);
        if (result.actions.isEmpty() && !result.hasLostActions) {
            services_.turn.isInTalk = true;
            if (!result.isHeard)
                say(result.text, request);
            if (const QString whole = result.written.isEmpty() ? result.text : result.written;
                !whole.isEmpty())
                services_.model.voice().setLastAnswer(whole); // with its lists and paragraphs
            if (result.written.isEmpty())
                show(result.text);
            else if (result.text.isEmpty())
                say(localized("Ecco qui.", "Here it is."), request);
            if (!done.isEmpty())
                co_return;
            result = co_await second.forTheRest(result, result.text, {}, {});
            if (result.actions.isEmpty())
                co_return say(result.text, request);
        }
        services_.turn.isInTalk = false;
        leaveOutDoubles(result.actions);
        if (result.actions.size() > mostActions) {
            result.actions = result.actions.first(mostActions);
            result.hasLostActions = true;
        }
        result.actions = withJoinedCalls(result.actions, hints.said(), services_.timers);
        const QString toldBefore = services_.history.lastSpeech();
        const Round round = co_await carryOut(result, second.isAsked(), brain, hints);
        done += result.actions.first(round.outcomes.size());
        if (!round.unclear.isEmpty()) {
            result = co_await second.afterCalls(result, round.unclear);
            continue;
        }
        const QList<DeedOutcome> &outcomes = round.outcomes;
        if (!done.isEmpty() && result.actions.isEmpty() && !result.isHeard) {
            say(result.text, request); // which tells what was found out, beside a call that is lost
            isAnnounced = true;
        }
        const QString answer = sayRest(result, outcomes, toldBefore, hints);
        say(shortfall(result, isAnnounced), request);
        if (!round.unread.isEmpty()) {
            say(BrainLoop::fallbackSpeech(outcomes), request);
            co_return askToRead(round, !result.text.isEmpty(), brain, hints);
        }
        if (!std::ranges::any_of(outcomes, &DeedOutcome::hasAnswer)) {
            if (done.isEmpty())
                co_return;
            result = co_await second.forTheRest(result, answer, done, outcomes);
            if (result.actions.isEmpty())
                co_return say(result.text, request);
            continue;
        }
        if (!BrainLoop::needsFollowUp(outcomes, number))
            co_return say(BrainLoop::fallbackSpeech(outcomes), request);
        const auto next = co_await followUp(brain, done, outcomes, hints);
        if (!next)
            co_return;
        result = *next;
    }
}

Task<bool> ActionRunner::hasYetToRead(TurnResult result, RouteHints hints) {
    const bool isSaid = result.isHeard && !result.text.isEmpty();
    co_return !isSaid && result.actions.isEmpty() && !result.hasLostActions &&
        DeedWish::isAskedBackOrRefused(result.text) && Pointing(hints.said()).isAtTheClipboard() &&
        (co_await services_.frontText.selection()).has_value();
}

/// The answer comes before what is done besides. What others may want beside a wanted deed is left
/// out; a part of the request that stays undone is asked for once more.
void ActionRunner::leaveOutUnasked(TurnResult &result, ToolBrain &brain, const RouteHints &hints) {
    const DeedOrder order = orderOf(result, brain, hints);
    const auto isDoubtful = [&](const BrainAction &action) {
        return action.deed && deeds_.isDoubtful(*action.deed, order);
    };
    const bool actsToo = std::ranges::any_of(result.actions, [&](const BrainAction &action) {
        return action.deed && effectOf(*action.deed) != Effect::none && !isDoubtful(action);
    });
    const bool isAnswered = UserWish(hints).isAnsweredBy(result) || // "who is it from": "Olga."
                            (order.hasRead && hints.agreedTo.isEmpty() && !result.text.isEmpty() &&
                             OwnWords(hints.said()).onlyWantWords());
    if (isAnswered || (actsToo && order.hasRead))
        result.actions.removeIf(isDoubtful);
    if (isAnswered && actsToo && !std::exchange(result.isHeard, true))
        say(result.text, hints.turn.value_or(0));
}

DeedOrder ActionRunner::orderOf(const TurnResult &result, ToolBrain &brain,
                                const RouteHints &hints) const {
    return {.isByBrain = true,
            .said = result.text,
            .mayBeMisled = result.mayBeMisled || isToldByOthers(hints),
            .hasRead = result.hasRead || isToldByOthers(hints),
            .hints = hints,
            .told = brain.told()};
}

QString ActionRunner::sayRest(const TurnResult &result, const QList<DeedOutcome> &outcomes,
                              const QString &toldBefore, const RouteHints &hints) {
    const auto isDone = [](const DeedOutcome &outcome) {
        return outcome.kind == DeedOutcome::Kind::done && !outcome.hasAnswer();
    };
    if (result.isHeard)
        return result.text;
    const QString told = services_.history.lastSpeech();
    const bool isTold = told != toldBefore;
    const bool areAllDone = !outcomes.isEmpty() && std::ranges::all_of(outcomes, isDone);
    const bool wantsMore = Clause::of(hints.utterance).size() > 1;
    const bool isClaim = tellsOfDeed(result.text);
    const bool alsoAsks = // and the answer needn't wait for what a deed finds out
        OwnWords(hints.utterance).alsoAsk() &&
        std::ranges::none_of(result.actions, [](const BrainAction &action) {
            return action.deed && effectOf(*action.deed) == Effect::none;
        });
    QStringList rest;
    if (!isTold && areAllDone) {
        const bool isWritten = std::ranges::any_of(result.actions, [](const BrainAction &action) {
            return action.deed && isOneOf<deed::Write>(*action.deed);
        });
        const UserWish wish(hints);
        if (isWritten && (result.text.isEmpty() || isClaim ||
                          wish.isOnlyClaimedBy(result.text))) // "Sent!", "Copied."
            rest += wish.isForOthers ? localized("Il testo è pronto: mandarlo tocca a te.",
                                                 "The text is ready: sending it is up to you.")
                                     : localized("Ecco qui.", "Here it is.");
        else if (!wantsMore || (alsoAsks && !isClaim)) // else it may claim more than was done
            rest += result.text;
    } else if (isTold) {
        static const QRegularExpression digit("\\d"); // "68." tells enough
        SentenceSplitter splitter;
        for (const QString &sentence : splitter.feed(result.text) + QStringList(splitter.flush()))
            if ((wantsMore && DeedWish::isRefusal(sentence)) ||
                (alsoAsks && areAllDone &&
                 (sentence.size() > HeldAnswer::longestWord || sentence.contains(digit)) &&
                 !tellsOfDeed(sentence) && !OwnWords(told).tellOf(sentence)))
                rest += sentence;
    }
    constexpr V::Phrase booking[] = {"book", "order", "reserve", "ordina", "prenota", "prenotami"};
    if (isClaim && isTold && Request(hints.said()).wish().prefix(booking))
        rest += localized("Prenotare o ordinare tocca a te.", "Booking or ordering is up to you.");
    for (const QString &sentence : std::as_const(rest))
        say(sentence, hints.turn.value_or(0));
    return rest.join(' ');
}

Task<ActionRunner::Round> ActionRunner::carryOut(TurnResult &result, bool isLast, ToolBrain &brain,
                                                 RouteHints hints) {
    Round round;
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
        const OwnWords own(hints.said());
        const auto isSaid = [&](const QString &field) { return own.tellOf(field); };
        if (!action.problem.isEmpty() && effect > Effect::reversible &&
            std::ranges::any_of(action.unused, isSaid))
            action.deed.reset();
        const DeedOrder order = orderOf(result, brain, hints);
        DeedOutcome outcome{.text = "not read: the user is asked first",
                            .kind = DeedOutcome::Kind::askedBack};
        const auto question =
            action.deed && !result.mayRead
                ? Consent::readingQuestion(*action.deed, {.mayBeMisled = order.mayBeMisled,
                                                          .said = hints.said(),
                                                          .justDone = services_.history.things()})
                : std::nullopt;
        if (question) {
            round.unread.append(action);
            round.questions.append(*question);
        } else {
            const auto reading = action.deed ? Consent::reading(*action.deed) : std::nullopt;
            if (reading && order.mayBeMisled)
                services_.model.notch().showToast({*reading, "text.viewfinder"}, 2500ms);
            brain.notePrivate({action}); // before its outcome enters the conversation
            outcome = co_await perform(action, order);
            action.unused.removeIf([&](const QString &field) {
                const QString value = field.section(": ", 1);
                return outcome.text.contains(value, Qt::CaseInsensitive) ||
                       !(isSaid(field) || saysLength(hints.said(), value.toInt()));
            });
            if (effect != Effect::none && outcome.kind == DeedOutcome::Kind::done &&
                !action.unused.isEmpty())
                say(localized("Non ho potuto tener conto di: %1.", "I couldn't make use of: %1.")
                        .arg(values(action.unused).join("; ")),
                    hints.turn.value_or(0));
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
        return finish({.actions = unread, .mayBeMisled = true, .hasRead = true, .mayRead = true},
                      brain, hints);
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

/// What was pasted, what plays and what Vebo has told lately are parts of the prompt.
bool ActionRunner::isToldByOthers(const RouteHints &hints) const {
    const auto playing = services_.model.music().nowPlaying();
    return !hints.pasted.isEmpty() || (playing && playing->playing) ||
           std::ranges::any_of(services_.history.exchanges(), &Exchange::holdsForeignText);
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
    bool hasSpoken = false;
    Thinking thinking(services_.model, services_.turn);
    const QStringList tools =
        BrainLoop::followUpTools(actions, TextRequest::asksForText(hints.utterance));
    auto next = co_await brain.followUp(tools, [&](const QString &sentence) {
        if (sentence.startsWith(SecondQuestion::nothing))
            return;
        hasSpoken = true;
        thinking.end();
        say(sentence, request);
    });
    const bool isNothing = next && !hasSpoken && next->actions.isEmpty() &&
                           next->text.startsWith(SecondQuestion::nothing);
    if (next && next->end != AnswerEnd::brokenOff && !isNothing) {
        next->isHeard = hasSpoken;
        co_return next;
    }
    if (hasSpoken)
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
