/*
 * Turns the tool calls of one answer into outcomes, in their order, and keeps account of them.
 * `carryOut` drops repeated calls and has those that stand alone judged together; then `perform`
 * finds each deed, asks for consent unless the result is already agreed to, and does it. A call
 * that needs the user's yes yields a question and an `askedBack` outcome, which `settle` later
 * removes or leaves. In `DoneActions` two lists run in parallel: the same index means the same
 * action.
 */
#include "assistant/turns/called_deeds.h"

#include "assistant/deeds/deed_question.h"
#include "assistant/services.h"
#include "assistant/turns/user_wish.h"
#include "base/log.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/offer.h"
#include "model/notch/notch.h"

namespace vebo {

void DoneActions::settle(const BrainAction &asked, const QString &question, bool isAgreed) {
    if (!isAgreed)
        refused += localized("l'utente ha detto di no a «%1»", "the user has said no to “%1”")
                       .arg(question);
    // Runs backwards, since a removal shifts only places that were already visited. After a no the
    // loop doesn't run: the `askedBack` outcome stays, and `isLeft` remains true.
    for (qsizetype i = outcomes.size(); isAgreed && i-- > 0;)
        if (outcomes[i].kind == DeedOutcome::Kind::askedBack && actions[i].call == asked.call) {
            actions.removeAt(i);
            outcomes.removeAt(i);
        }
}

bool DoneActions::hasDeed() const {
    return !deeds().isEmpty();
}

QStringList DoneActions::deeds() const {
    QStringList deeds;
    for (qsizetype i = 0; i < outcomes.size(); ++i)
        if (actions[i].deed && !outcomes[i].hasAnswer() &&
            outcomes[i].kind == DeedOutcome::Kind::done)
            deeds += outcomes[i].text;
    return deeds;
}

QString DoneActions::told() const {
    QString told;
    // While something is left, what was read for the brain is told too; otherwise only outcomes
    // without an answer are. The kind doesn't matter, so failures aren't kept back.
    for (qsizetype i = 0; i < outcomes.size(); ++i)
        if (actions[i].deed && (isLeft() || !outcomes[i].hasAnswer()))
            told += outcomes[i].text + '\n';
    return told;
}

bool DoneActions::isLeft() const {
    return std::ranges::count(outcomes, DeedOutcome::Kind::askedBack, &DeedOutcome::kind) > 0;
}

bool DoneActions::hasFailed() const {
    using Kind = DeedOutcome::Kind;
    // A call without a deed, such as one of an unknown tool, doesn't count as a failure here.
    for (qsizetype i = 0; i < outcomes.size(); ++i)
        if (actions[i].deed && outcomes[i].kind != Kind::done &&
            outcomes[i].kind != Kind::askedBack)
            return true;
    return false;
}

/// Brains repeat themselves. Only steps, such as "louder", may be wanted twice.
static QList<BrainAction> withoutDoubles(const QList<BrainAction> &actions) {
    // The first of equal actions keeps its place: alarm, event and the same alarm again become
    // alarm, event.
    QList<BrainAction> once;
    for (const BrainAction &action : actions) {
        const bool isStep =
            action.deed &&
            isOneOf<deed::Volume, deed::Brightness, deed::SpeakingSpeed, deed::Media>(*action.deed);
        if (isStep || !once.contains(action))
            once += action;
    }
    return once;
}

/// Nothing that the same answer does before may bring about what it is for.
static bool standsAlone(const BrainAction &action) {
    return action.deed && action.problem.isEmpty() &&
           (effectOf(*action.deed) == Effect::taking ||
            isOneOf<deed::AddEvent, deed::AddReminder, deed::Alarm, deed::Timer>(*action.deed));
}

Task<CalledDeeds::FoundDeeds> CalledDeeds::judgeTogether(QList<BrainAction> actions,
                                                         QString others) {
    FoundDeeds found;
    // A single one needs no common verdict. The map stays empty, and `perform` finds the deed
    // itself.
    if (std::ranges::count_if(actions, standsAlone) < 2)
        co_return found;
    QList<Deed> deeds;
    for (qsizetype i = 0; i < actions.size(); ++i)
        if (standsAlone(actions[i])) {
            const auto deed = co_await performer_.find(*actions[i].deed, hints_.said());
            if (deed)
                deeds += *deed;
            // An error is kept as well, so that `perform` gives it back without searching again,
            // though the judge doesn't hear of it.
            found.emplace(i, deed);
        }
    co_await consent_.judgeTogether(deeds, hints_, others);
    co_return found;
}

Task<CalledDeeds::Round> CalledDeeds::carryOut(TurnResult result, bool isLast) {
    Round round;
    const QString others = brain_.foreignTexts(); // of which it knew when it made the calls
    const QList<BrainAction> actions = withoutDoubles(result.actions);
    const FoundDeeds found = co_await judgeTogether(actions, others);
    for (qsizetype i = 0; i < actions.size(); ++i) {
        const BrainAction &action = actions[i];
        const bool isClear = action.problem.isEmpty() || isLast ||
                             (action.deed && effectOf(*action.deed) == Effect::none);
        // From the first unclear call on, nothing more is done. With calls A, B and C and a
        // problem in B, A is performed, while B and C go to `unclear` and get no entry in `done`.
        // A question to the user, however, doesn't stop the calls after it.
        if (!round.unclear.isEmpty() || !isClear) {
            brain_.record(round.unclear.isEmpty()
                              ? localized("non fatto: ", "not done: ") + action.problem
                              : localized("non ancora fatto: richiamalo dopo quello di prima",
                                          "not done yet: call it again after the one before it"));
            round.unclear += action;
            continue;
        }
        // The places match because `judgeTogether` got this same list, already without doubles.
        const auto known = found.find(i);
        const DeedOutcome outcome = co_await perform(
            action, known == found.end() ? std::nullopt : std::optional(known->second), result,
            others, round);
        if (action.deed && tellsOfOthers(*action.deed, outcome))
            brain_.noteForeignText(outcome.text);
        brain_.record(action, outcome);
        round.done.add(action, outcome);
    }
    co_return round;
}

Task<DeedOutcome> CalledDeeds::perform(BrainAction action, std::optional<FoundDeed> found,
                                       TurnResult result, QString others, Round &round) {
    if (!action.deed) {
        qCWarning(assistantLog, "unknown tool %s", qPrintable(action.tool));
        co_return DeedOutcome::failed("not done: there is no such tool, or its arguments are wrong",
                                      DeedOutcome::Kind::notFound);
    }
    // Whatever the brain wrote as the task is replaced by the user's words, headed by the proposal
    // that they agreed to. Without a proposal, `trimmed` removes the line break at the start.
    if (auto *work = std::get_if<deed::AgentTask>(&*action.deed)) // which a brain can't add to
        work->task = (Offer::proposalIn(hints_.agreedTo) + '\n' + hints_.said()).trimmed();
    const FoundDeed deed = found ? *found : co_await performer_.find(*action.deed, hints_.said());
    if (!deed)
        co_return deed.error();
    if (const auto question = result.isAgreed
                                  ? std::nullopt
                                  : co_await consent_.questionBefore(*deed, hints_, others)) {
        // The question keeps the deed as it was found, since that is what the user is asked about.
        // `carryOut` stores its own copy of the action, so `settle` has to recognise it by its
        // `call`, not by comparing whole actions.
        action.deed = *deed;
        round.questions += {question->text, action, question->isUnwanted};
        // Starts as true and falls with the first question that isn't unwanted, so it means
        // something only where `questions` isn't empty.
        round.isUnwanted &= question->isUnwanted;
        co_return DeedOutcome{
            .text = question->isUnwanted
                        ? "not done: the user hasn't asked for just that. If they want "
                          "something like it, call it again as they have said it"
                        : "not done yet, the user is asked: " + question->text,
            .kind = DeedOutcome::Kind::askedBack};
    }
    // Comes after the consent, so that the toast appears only when something is about to be read.
    if (const auto *look = std::get_if<deed::Look>(&*deed))
        services_.model.notch().showToast(
            {localized("Leggo %1", "Reading %1").arg(nameOf(look->source)), "text.viewfinder"},
            2500ms);
    const bool isHeard = wishIn(hints_) == DeedWish::none; // else Vebo tells of deeds itself
    co_return co_await performer_.perform(
        *deed, {.isByBrain = true, .said = isHeard ? result.text : QString(), .hints = hints_});
}

} // namespace vebo
