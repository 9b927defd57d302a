#include "assistant/turns/second_question.h"

#include "assistant/services.h"
#include "assistant/turns/held_answer.h"
#include "assistant/turns/thinking.h"
#include "base/text.h"
#include "brains/tools/brain_tools.h"
#include "language/own_words.h"
#include "language/sentence_splitter.h"

namespace vebo {

/// How a brain promises to keep in mind what it was told.
static const QString keeping =
    "annoto, memorizzo, ricordo, salvo, segno, keep, know, note, remember, save";

bool SecondQuestion::isCorrected(const QString &request) {
    return std::ranges::any_of(Clause::cut(request), [&](QStringView part) {
        return correctsLast(request.sliced(part.begin() - QStringView(request).begin()));
    });
}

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
    if (after.text.startsWith(nothing, Qt::CaseInsensitive))
        after.text.clear();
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
    if (!hadCalls && !after.actions.isEmpty() && OwnWords(wish_.said).alsoAsk())
        after.text = before.text + ' ' + after.text; // which the user has asked for
    if (!after.actions.isEmpty() || !after.written.isEmpty() ||
        after.text.size() > HeldAnswer::longestAnnouncement ||
        DeedWish::isAskedBackOrRefused(after.text))
        co_return after;
    if (!hadCalls)
        co_return withoutDeed(before.text, after.text);
    after.hasLostActions = tellsOfDeed(after.text) || wish_.isOnlyClaimedBy(after.text);
    co_return after;
}

/// The sentences that claim nothing: "Six days. Taxi booked!"
static QString withoutClaims(const QString &answer) {
    SentenceSplitter splitter;
    QStringList sentences = splitter.feed(answer) + QStringList(splitter.flush());
    sentences.removeIf(tellsOfDeed);
    return sentences.join(' ').trimmed();
}

TurnResult SecondQuestion::withoutDeed(const QString &first, const QString &second) {
    const auto say = [](const QString &text) { return TurnResult{.text = text, .isHeard = false}; };
    constexpr qsizetype longestClaim = 45, longestPromise = 80;
    QString text = withoutClaims(first);
    if (text.isEmpty())
        text = withoutClaims(second);
    if (wish_.isForOthers) {
        const bool isLetter = // "Dear Sir, I am tired …", and not "I've told him"
            first.size() > longestClaim && !tellsOfDeed(first.section(' ', 0, 1));
        const QString &letter = isLetter ? first : text;
        return say(letter.size() > HeldAnswer::longestWord
                       ? localized("Non posso mandarlo io: «%1»", "I can't send it myself: “%1”")
                             .arg(letter)
                       : localized("Non posso mandare messaggi.", "I can't send messages."));
    }
    const bool isContent = text.count(',') > 1; // "3, 2, 1", which was all that they wanted
    const QString told = wish_.said.trimmed();
    if (text.isEmpty() && wish_.kind < DeedWish::order && first.size() < longestPromise &&
        OwnWords(first).say(keeping))
        return {.actions = {{.tool = "memory", .deed = deed::Remember{told}, .call = told}},
                .isHeard = false};
    const bool alsoClaims = !text.isEmpty() && first.contains(text) && text != first.trimmed();
    if (!text.isEmpty() && OwnWords(told).alsoAsk())
        return say(text); // what else they want is asked for next
    if (isContent || (!text.isEmpty() && !wish_.isOnlyClaimedBy(text, second.isEmpty()))) {
        brain_.forgetLast(); // else the next answer may be the same word
        return say(alsoClaims && wish_.kind >= DeedWish::deed
                       ? text + ' ' +
                             localized("Altro non ho fatto.", "I haven't done anything else.")
                       : text);
    }
    if (wish_.kind < DeedWish::order)
        return say(localized("Non ho fatto nulla.", "I haven't done anything."));
    return {.hasLostActions = true, .isHeard = false};
}

Task<TurnResult> SecondQuestion::forTheRest(TurnResult before, QString heard,
                                            QList<BrainAction> done, QList<DeedOutcome> outcomes) {
    const bool isAsking = std::ranges::any_of(outcomes, [](const DeedOutcome &outcome) {
        return outcome.kind == DeedOutcome::Kind::askedBack;
    });
    QStringList deeds;
    for (const BrainAction &action : std::as_const(done))
        deeds += QString(action.call).replace("\\n", " ");
    for (qsizetype back = 1; back <= std::min(deeds.size(), outcomes.size()); ++back)
        deeds[deeds.size() - back] += ' ' + outcomes[outcomes.size() - back].text;
    const QList<Clause> rest = isAsking || std::exchange(isRestAsked_, true)
                                   ? QList<Clause>()
                                   : wish_.partsWithout(deeds, heard);
    if (rest.isEmpty())
        co_return TurnResult();
    const OwnWords claimed(before.text);
    QStringList parts, orders; // "lights are off"
    for (const Clause &part : rest) {
        const QStringList telling = part.telling();
        const bool isClaimed =
            !done.isEmpty() && std::ranges::any_of(telling, [&](const QString &word) {
                return claimed.contain(word);
            });
        parts += part.text;
        if (part.asks)
            continue;
        if (isClaimed || (telling.isEmpty() && !done.isEmpty()) || // "three alarms: 6, 6:10, 6:20"
            Clause::isForOthers(part.text) ||
            (DeedWish::of(part.text) == DeedWish::order && telling.size() > 1))
            orders += part.text;
    }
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
    const bool isAnswer = std::ranges::any_of(rest, &Clause::asks) && !tellsOfDeed(next.text) &&
                          !OwnWords(all).addedBy(next.text).isEmpty();
    if (next.actions.isEmpty() && !isAnswer && !DeedWish::isAskedBackOrRefused(next.text))
        next.text = orders.isEmpty()
                        ? QString()
                        : localized("Questo non l'ho fatto: «%1».", "I haven't done this: “%1”.")
                              .arg(orders.join("; "));
    co_return next;
}

} // namespace vebo
