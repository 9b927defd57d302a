#include "assistant/turns/called_deeds.h"

#include "assistant/services.h"
#include "assistant/turns/consent.h"
#include "assistant/turns/deed_question.h"
#include "assistant/turns/doubts.h"
#include "assistant/turns/second_question.h"
#include "assistant/turns/user_wish.h"
#include "base/log.h"
#include "base/one_of.h"
#include "base/text.h"
#include "brains/tools/brain_loop.h"
#include "language/day_phrase.h"
#include "language/deed_wish.h"
#include "language/own_words.h"
#include "language/repeated_days.h"
#include "language/second_thought.h"
#include "language/vocabulary/matters.h"
#include "model/notch/notch.h"

namespace vebo {

Task<> CalledDeeds::leaveOutUnwanted(TurnResult &result) const {
    const QList<Clause> parts = UserWish(hints_).parts; // "got the milk, what else is on the list?"
    if (!std::ranges::all_of(parts, &Clause::asks) || result.text.isEmpty() ||
        SecondThought::correctsLast(hints_.utterance)) // "anzi alle dieci, che prima ho da fare"
        co_return;
    const DeedOrder order = orderOf(result);
    const OwnWords own(hints_.said());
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
    QList<BrainAction> wanted;
    for (const BrainAction &action : std::as_const(result.actions)) {
        const bool mayBeMeant = // "what am I saying, Martina is the allergic one"
            action.deed && isOneOf<deed::Remember>(*action.deed);
        if (!isUnwanted(action) ||
            (mayBeMeant && co_await deeds_.isWanted(
                               questionFor(*action.deed, services_.clock.now()), false, order)))
            wanted += action;
        else
            result.hasLostActions = true;
    }
    result.actions = wanted;
}

void CalledDeeds::doubt(TurnResult &result) const {
    for (BrainAction &action : result.actions)
        if (action.deed && action.problem.isEmpty())
            doubt(action, result);
}

void CalledDeeds::doubt(BrainAction &action, const TurnResult &result) const {
    const bool isInPlace = // "no uncle Bob", for aunt Liz
        std::ranges::any_of(result.actions, [&action](const BrainAction &one) {
            return one.deed && &one != &action &&
                   isOneOf<deed::RemoveEntry, deed::CancelTimer, deed::TakeBack>(*one.deed);
        });
    if (!isInPlace && isUnwanted(*action.deed, hints_.utterance, services_.clock.now())) {
        action.problem = localized("l'utente non lo vuole", "the user doesn't want that");
        action.deed.reset(); // unless the brain insists
    } else {
        action.problem = doubtAbout(*action.deed, hints_, services_);
        readInstead(action);
    }
}

/// Whoever takes off a note what isn't on it has yet to see what is.
void CalledDeeds::readInstead(BrainAction &action) const {
    const auto *const removed = std::get_if<deed::RemoveEntry>(&*action.deed);
    if (!removed || removed->kind != EntryKind::note || !removed->line)
        return;
    deed::RemoveEntry entry = *removed;
    services_.notes.settle(entry, hints_.said());
    const auto note = services_.notes.meantBy(deed::RemoveEntry{EntryKind::note, entry.name});
    if (!note || services_.notes.meantBy(entry))
        return;
    action.problem = localized("non fatto: nessuna riga dice «%1»", "not done: no line says “%1”")
                         .arg(*entry.line);
    action.deed = deed::ReadNote{note->name};
}

DeedOrder CalledDeeds::orderOf(const TurnResult &result) const {
    return {.isByBrain = true,
            .said = result.text,
            .mayBeMisled = result.mayBeMisled || !brain_.foreignTexts().isEmpty(),
            .read = brain_.foreignTexts(),
            .hints = hints_,
            .told = brain_.told()};
}

Task<std::optional<QString>> CalledDeeds::questionBeforeReading(Deed deed, DeedOrder order) const {
    auto question = Consent::readingQuestion(deed, {.mayBeMisled = order.mayBeMisled,
                                                    .said = hints_.said(),
                                                    .justDone = services_.history.things()});
    const bool isSaid = !question.has_value();
    const auto *look = std::get_if<deed::Look>(&deed);
    const bool mayBeSecret = look && look->source == LookSource::clipboard; // a password is copied
    if (isSaid && (mayBeSecret || !order.read.isEmpty())) // "I've selected a restaurant"
        question = Consent::readingQuestion(deed, {.said = {}});
    if (!question)
        co_return std::nullopt;
    const QString reading = Consent::reading(deed).value_or(*question);
    const bool isWanted = co_await deeds_.isWanted(reading, isSaid, order);
    co_return isWanted ? std::nullopt : question;
}

Task<CalledDeeds::Round> CalledDeeds::carryOut(TurnResult &result, bool isLast) {
    Round round;
    const OwnWords own(hints_.said());
    for (BrainAction &action : result.actions) {
        const Effect effect = action.deed ? effectOf(*action.deed) : Effect::none;
        const bool isClear =
            action.problem.isEmpty() || (action.deed && effect == Effect::none) || isLast;
        if (!round.unclear.isEmpty() || !isClear) {
            brain_.record({round.unclear.isEmpty()
                               ? localized("non fatto: ", "not done: ") + action.problem
                               : localized("non ancora fatto: richiamalo dopo quello di prima",
                                           "not done yet: call it again after the one before it")});
            round.unclear += action;
            continue;
        }
        if (auto *note = action.deed ? std::get_if<deed::ReadNote>(&*action.deed) : nullptr)
            services_.notes.settle(*note, hints_.said()); // before it is asked about
        const bool isGrave = effect == Effect::taking || effect == Effect::lasting;
        if (!action.problem.isEmpty() && isGrave &&
            std::ranges::any_of(action.unused, [&own](const QString &field) {
                return own.tellOf(field.section(": ", 1));
            }))
            action.deed.reset();
        DeedOrder order = orderOf(result);
        DeedOutcome outcome{.text = "not read: the user is asked first",
                            .kind = DeedOutcome::Kind::askedBack};
        const auto question = action.deed && !result.mayRead
                                  ? co_await questionBeforeReading(*action.deed, order)
                                  : std::nullopt;
        if (question) {
            round.unread.append(action);
            round.questions.append(*question);
        } else {
            const auto reading = action.deed ? Consent::reading(*action.deed) : std::nullopt;
            if (reading)
                services_.model.notch().showToast({*reading, "text.viewfinder"}, 2500ms);
            brain_.notePrivate({action}); // before its outcome enters the conversation
            const QString former =        // which the brain was told of
                isLast && action.deed && isOneOf<deed::Alarm>(*action.deed)
                    ? formerOf(*action.deed, hints_, services_)
                    : QString();
            outcome = co_await perform(action, order);
            const QDate today = services_.clock.now().date();
            if (!former.isEmpty() && outcome.kind == DeedOutcome::Kind::done &&
                DayPhrase::onlyDay(former, today) == DayPhrase::onlyDay(outcome.text, today))
                services_.announcer.speakAnswer(
                    localized("C'è ancora anche: «%1»", "There is still this, too: “%1”")
                        .arg(former),
                    hints_.turn.value_or(0));
            if (outcome.hasAnswer() && readsOf(*action.deed) != Reads::nothing &&
                (std::holds_alternative<deed::Look>(*action.deed) ||
                 DeedWish::mayBeIn(outcome.text)))
                brain_.noteForeignText(outcome.text);
        }
        brain_.record({BrainLoop::observation(outcome, action, userLanguage()) +
                       (action.problem.isEmpty() ? QString() : '\n' + action.problem)});
        round.outcomes.append(outcome);
    }
    tellThatItIsOnce(round, result);
    co_return round;
}

/// For "remind me every day" a brain may name one day alone, or the first few.
void CalledDeeds::tellThatItIsOnce(const Round &round, const TurnResult &result) const {
    constexpr V::Phrase every[] = {"every",  "ogni",     "monthly",
                                   "weekly", "del mese", "of the month"};
    constexpr V::Phrase ends[] = {"fino", "until", "till"}; // by then all of them may be there
    const Request request(hints_.said());
    const Words said = request.words();
    qsizetype made = 0;
    for (qsizetype i = 0; i < round.outcomes.size(); ++i)
        made += round.outcomes[i].kind == DeedOutcome::Kind::done && result.actions[i].deed &&
                isOneOf<deed::Alarm, deed::AddEvent, deed::AddReminder, deed::Timer>(
                    *result.actions[i].deed);
    const bool isRepeated = repetitionIn(said) || said.holds(every);
    if (isRepeated && (made == 1 || (made > 1 && !said.containsAnyOf(ends))))
        services_.io.speak(localized("Non si ripete.", "It doesn't repeat."), SpeechKind::answer);
}

Task<DeedOutcome> CalledDeeds::perform(BrainAction action, DeedOrder order) {
    if (action.deed)
        return deeds_.perform(*action.deed, std::move(order));
    qCWarning(assistantLog, "unknown tool %s", qPrintable(action.tool));
    return ready(DeedOutcome::failed("not done: there is no such tool, or its arguments are wrong",
                                     DeedOutcome::Kind::notFound));
}

} // namespace vebo
