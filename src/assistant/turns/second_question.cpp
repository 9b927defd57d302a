#include "assistant/turns/second_question.h"

#include "assistant/services.h"
#include "assistant/turns/held_answer.h"
#include "assistant/turns/thinking.h"
#include "base/text.h"
#include "brains/tools/brain_tools.h"
#include "language/own_words.h"

namespace vebo {

Task<std::optional<TurnResult>> SecondQuestion::afterWords(TurnResult answer) {
    if (answer.text.startsWith(nothing)) // as it has learnt before
        answer.text.clear();
    else if (isAsked_ || wish_.isServedBy(answer))
        co_return std::nullopt;
    brain_.record(
        {localized("non è stato fatto nulla: non c'era nessuna chiamata leggibile di uno "
                   "strumento. Se l'utente vuole che si faccia qualcosa, o se l'hai promesso tu, "
                   "chiamalo ora, chiedi quello che ti manca o di' che non puoi. Se voleva solo la "
                   "tua risposta, rispondi soltanto %1.",
                   "nothing was done: there was no call of a tool that could be read. If the "
                   "user wants something done, or you have promised it, call it now, ask what you "
                   "must know for it, or say that you can't. If they only wanted your answer, "
                   "answer just %1.")
             .arg(nothing)});
    co_return co_await settle(answer);
}

Task<TurnResult> SecondQuestion::afterCalls(TurnResult answer, QList<BrainAction> unclear) {
    answer.actions = std::move(unclear);
    return settle(answer);
}

Task<TurnResult> SecondQuestion::ask(bool isSeen) {
    std::optional<Thinking> thinking;
    if (isSeen)
        thinking.emplace(services_.model, services_.turn);
    const auto next = co_await brain_.followUp(BrainTools::names(), [](const QString &) {});
    TurnResult answer = next && next->end != AnswerEnd::brokenOff ? *next : TurnResult();
    answer.isHeard = false;
    co_return answer;
}

Task<TurnResult> SecondQuestion::settle(TurnResult before) {
    isAsked_ = true;
    TurnResult after = co_await ask();
    const bool hasQuestion =
        DeedWish::isAskedBackOrRefused(after.text) && !DeedWish::isRefusal(after.text);
    const bool isUnderstood = !std::ranges::all_of(before.actions, &BrainAction::isUnknown);
    if (after.actions.isEmpty() && isUnderstood && !hasQuestion)
        co_return before;
    for (const BrainAction &action : std::as_const(before.actions))
        for (const QString &field : action.unused) // it may only be left out now
            if (const QString name = '"' + field.section(": ", 0, 0) + '"';
                !after.actions.isEmpty() && !after.actions.last().call.contains(name))
                after.actions.last().unused += field;
    const bool hadCalls = !before.actions.isEmpty() || before.hasLostActions;
    if (hadCalls)
        wish_.kind = std::max(wish_.kind, DeedWish::deed);
    if (!hadCalls && !after.actions.isEmpty() && OwnWords(wish_.said).alsoAsk())
        after.text = before.text + ' ' + after.text; // which the user has asked for
    const bool insists = after.text.startsWith(nothing, Qt::CaseInsensitive);
    if (insists)
        after.text.clear();
    if (wish_.isServedBy(after) && !(insists && after.actions.isEmpty()))
        co_return after;
    const QString text = after.text.size() > before.text.size() ? after.text : before.text;
    if (wish_.isForOthers && !hadCalls && text.size() > HeldAnswer::longestWord) { // "Sent!"
        after.text =
            localized("Non posso mandarlo io: «%1»", "I can't send it myself: “%1”").arg(text);
    } else if (!hadCalls && !before.text.isEmpty() &&
               !wish_.isOnlyClaimedBy(before.text, insists)) {
        brain_.forgetLast(); // else the next answer may be the same word
        co_return before;
    } else if (wish_.kind <= DeedWish::talk) {
        after.text = localized("Non ho fatto nulla.", "I haven't done anything.");
    } else {
        after.hasLostActions = after.text.isEmpty() || wish_.isOnlyClaimedBy(after.text);
    }
    co_return after;
}

Task<TurnResult> SecondQuestion::forTheRest(QString answer, QList<BrainAction> done,
                                            QList<DeedOutcome> outcomes) {
    const bool isAsking = std::ranges::any_of(outcomes, [](const DeedOutcome &outcome) {
        return outcome.kind == DeedOutcome::Kind::askedBack;
    });
    QStringList touched;
    for (const BrainAction &action : std::as_const(done))
        touched += action.call;
    for (const DeedOutcome &outcome : std::as_const(outcomes))
        touched += outcome.text;
    const QList<Clause> rest = isAsking || std::exchange(isRestAsked_, true)
                                   ? QList<Clause>()
                                   : wish_.partsWithout(touched.join(' '), answer);
    if (rest.isEmpty())
        co_return TurnResult();
    QStringList parts;
    for (const Clause &part : rest)
        parts += part.text;
    const QString all = parts.join("; ");
    brain_.record({localized("l'utente ha detto anche: «%1». Se lì vuole qualcosa che non è ancora "
                             "fatto, fallo ora o di' che non puoi; altrimenti rispondi soltanto "
                             "%2.",
                             "the user also said: “%1”. If they want something there that isn't "
                             "done yet, do it now or say that you can't; else answer just %2.")
                       .arg(all, nothing)});
    TurnResult next = co_await ask(false);
    next.actions.removeIf([&](const BrainAction &action) {
        return std::ranges::count(done, action.deed, &BrainAction::deed) > 0;
    });
    QStringList orders;
    for (const Clause &part : rest)
        if (DeedWish::of(part.text) == DeedWish::order)
            orders += part.text;
    const bool isAnswer =
        std::ranges::any_of(rest, &Clause::asks) && !OwnWords(all).addedBy(next.text).isEmpty();
    if (next.text.startsWith(nothing, Qt::CaseInsensitive))
        next.text.clear();
    else if (next.actions.isEmpty() && !isAnswer && !DeedWish::isAskedBackOrRefused(next.text))
        next.text = orders.isEmpty()
                        ? QString()
                        : localized("Questo non l'ho fatto: «%1».", "I haven't done this: “%1”.")
                              .arg(orders.join("; "));
    co_return next;
}

} // namespace vebo
