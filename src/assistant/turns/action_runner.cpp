#include "assistant/turns/action_runner.h"

#include "assistant/services.h"
#include "assistant/turns/heard_words.h"
#include "assistant/turns/held_answer.h"
#include "assistant/turns/labelled_answer.h"
#include "assistant/turns/second_question.h"
#include "assistant/turns/thinking.h"
#include "assistant/turns/wanted_calls.h"
#include "base/characters.h"
#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "brains/tools/brain_loop.h"
#include "language/deed_wish.h"
#include "language/offer.h"
#include "language/pointing.h"
#include "language/text_request.h"
#include "language/whole_numbers.h"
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

bool isWork(const BrainAction &action) {
    return action.deed && isOneOf<deed::AgentTask>(*action.deed);
}

/// "Volume 30%"
bool tellsItself(const BrainAction &action) {
    return action.deed && isOneOf<deed::Volume, deed::Brightness, deed::DarkMode, deed::Wifi,
                                  deed::Bluetooth, deed::Focus>(*action.deed);
}

bool isDone(const DeedOutcome &outcome) {
    return outcome.kind == DeedOutcome::Kind::done;
}

/// Whether a text that was written for this request is for somebody else, also where that comes
/// last: "I'm running late tell Anna".
bool isTextForOthers(const QString &said) {
    return Clause::isForOthers(said) || Clause::isForOthers(said.simplified().section(' ', -2));
}

} // namespace

/// A mail that is only to be corrected, and comes back with another account
static QString numberMadeUp(const QList<BrainAction> &actions, const RouteHints &hints) {
    constexpr qsizetype shortest = 5;
    const QString before = WholeNumbers::joined(hints.utterance + '\n' + hints.pasted.join('\n'));
    if (hints.pasted.isEmpty() || !TextRequest::change(hints.said()))
        return {};
    for (const BrainAction &action : actions)
        if (const auto *written = action.deed ? std::get_if<deed::Write>(&*action.deed) : nullptr)
            for (const QString &number : WholeNumbers::in(written->text))
                if (number.size() >= shortest && !before.contains(number))
                    return number;
    return {};
}

Task<> ActionRunner::finish(TurnResult result, ToolBrain &brain, RouteHints hints) {
    const int request = hints.turn.value_or(0);
    SecondQuestion second(services_, brain, hints, doLikely);
    CalledDeeds called(services_, deeds_, brain, hints);
    const UserWish wish(hints);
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
            co_await called.leaveOutUnwanted(result);
        result.actions = withoutDoubles(withJoinedCalls(result.actions, services_), done.actions,
                                        services_.clock.now());
        if (!second.isCallAsked())
            called.doubt(result);
        if (!result.written.isEmpty())
            services_.result.showAnswer(withoutHidden(result.written));
        if (result.actions.size() > mostActions) {
            result.actions = result.actions.first(mostActions);
            result.hasLostActions = true;
        }
        services_.turn.isInTalk = result.actions.isEmpty() && !result.hasLostActions;
        const auto toldBefore = wasTold();
        const auto round = co_await called.carryOut(result, second.isCallAsked());
        if (std::ranges::count(round.outcomes, DeedOutcome::Kind::askedBack, &DeedOutcome::kind) &&
            !result.isHeard) { // and then comes the question, which is to be the only one
            result.text =
                heardOf(result.text.remove(Offer::lastIn(result.text)), wish, wantedBy(wish, true));
            answer(result, request);
            result.isHeard = true;
        }
        deeds_.ask();
        if (const QString other = numberMadeUp(result.actions, hints); !other.isEmpty())
            say(localized("Attenzione: nel testo c'è %1, che prima non c'era.",
                          "Careful: the text has %1, which wasn't there before.")
                    .arg(other),
                request);
        done.actions += result.actions.first(round.outcomes.size());
        done.outcomes += round.outcomes;
        if (std::ranges::any_of(result.actions, isWork)) // it has only begun
            result.text = wish.asks() ? heardOf(result.text, wish, Hears::facts) : QString();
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
            const QString beside = heardOf(
                result.text, wish, done.hasWritten() ? Hears::notices : wantedBy(wish, true),
                {done.told(), services_.clock.now()});
            if (!isSilent && !result.isHeard)
                result.text = beside;
            if (!isSilent || round.outcomes.isEmpty())
                answer(result, request);
            else if (!beside.isEmpty() || std::ranges::none_of(result.actions, tellsItself))
                sayOfDeeds(result, hints);
            if (!done.isAny(DeedOutcome::Kind::askedBack))
                say(second.undone(done), request);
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
        DeedWish::isAskedBackOrRefused(result.text) && Pointing::isAtWhatIsSeen(hints.said()) &&
        (co_await services_.frontText.selection()).has_value();
}

void ActionRunner::answer(const TurnResult &result, int request) {
    if (!result.isHeard)
        say(result.text, request);
    if (const QString whole = result.written.isEmpty() ? result.text : result.written;
        !whole.isEmpty())
        services_.model.voice().setLastAnswer(
            withoutHidden(whole)); // with its lists and paragraphs
    if (result.written.isEmpty())
        show(result.text);
    else if (result.text.isEmpty())
        say(localized("Ecco qui.", "Here it is."), request);
}

void ActionRunner::sayOfDeeds(const TurnResult &result, const RouteHints &hints) {
    const bool isWritten = DoneActions{result.actions, {}}.hasWritten();
    const bool isTextWanted =
        TextRequest::asksForText(hints.said()) || TextRequest::change(hints.said());
    const UserWish wish(hints);
    const QString answer = // "what does she want from me"
        isTextWanted ? QString() : heardOf(result.text, wish, wantedBy(wish, true));
    const int request = hints.turn.value_or(0);
    if (isWritten && isTextForOthers(hints.said()))
        say(localized("Il testo è pronto: mandarlo tocca a te.",
                      "The text is ready: sending it is up to you."),
            request);
    else if (!result.isHeard || (isWritten && result.text.isEmpty()))
        say(!isWritten         ? result.text
            : answer.isEmpty() ? localized("Ecco qui.", "Here it is.")
                               : answer,
            request);
}

void ActionRunner::askToRead(const CalledDeeds::Round &round, bool hasAnswered, ToolBrain &brain,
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

Task<std::optional<TurnResult>> ActionRunner::followUp(ToolBrain &brain, QList<BrainAction> actions,
                                                       QList<DeedOutcome> outcomes,
                                                       const RouteHints &hints) {
    const int request = hints.turn.value_or(0);
    const UserWish wish(hints);
    Thinking thinking(services_.model, services_.turn);
    HeldAnswer heard(wish.kind != DeedWish::none, [&](const QString &sentence) {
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
        const QString read = BrainLoop::fallbackSpeech(outcomes);
        if (next->actions.isEmpty() && next->written.isEmpty() && !read.isEmpty() &&
            heardOf(next->text, wish,
                    next->isHeard || wish.kind > DeedWish::talk ? Hears::facts : Hears::talk)
                .isEmpty()) // "Here they are."
            std::tie(next->text, next->isHeard) = std::pair(read, false);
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
