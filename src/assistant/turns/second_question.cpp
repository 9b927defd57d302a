#include "assistant/turns/second_question.h"

#include <functional>

#include <QRegularExpression>

#include "assistant/services.h"
#include "assistant/turns/deed_performer.h"
#include "assistant/turns/telling.h"
#include "assistant/turns/thinking.h"
#include "assistant/turns/told_beside.h"
#include "assistant/turns/told_times.h"
#include "assistant/turns/wanted_calls.h"
#include "assistant/turns/what_is_missing.h"
#include "base/one_of.h"
#include "base/text.h"
#include "brains/tools/brain_tools.h"
#include "language/duration_parser.h"
#include "language/own_words.h"
#include "language/text_request.h"
#include "language/when.h"

namespace vebo {

namespace {

/// One timer of several, while others are there
bool isForgottenIn(const QList<BrainAction> &actions, const BrainAction &left) {
    const auto nameOf = [](Deed deed) { return nameIn(deed) ? *nameIn(deed) : QString(); };
    QStringList names;
    for (const BrainAction &one : actions)
        if (one.deed && left.deed && one.deed->index() == left.deed->index())
            names += nameOf(*one.deed);
    return !names.isEmpty() && !names.contains(nameOf(*left.deed), Qt::CaseInsensitive);
}

qsizetype ordersIn(const QList<Clause> &parts) {
    return std::ranges::count_if(
        parts, [](const Clause &part) { return DeedWish::of(part) == DeedWish::order; });
}

} // namespace

bool DoneActions::hasFailed() const {
    for (qsizetype i = 0; i < outcomes.size(); ++i)
        if (actions[i].deed && !outcomes[i].hasAnswer() && // else it has read that
            outcomes[i].kind != DeedOutcome::Kind::done &&
            outcomes[i].kind != DeedOutcome::Kind::askedBack)
            return true;
    return false;
}

bool asksForLater(const BrainAction &action, const QString &said) {
    static const QRegularExpression length(
        "^(duration|durata|end|fino|for|length|minutes|per|until)");
    const int wait = DurationParser::seconds(said).value_or(0);
    return action.deed && tellingOf(*action.deed).aim != Aim::note &&
           std::ranges::any_of(action.unused, [&](const QString &field) {
               const QString value = field.section(": ", 1);
               const auto when = When::of(value, QDateTime::currentDateTime());
               bool isCount = false;
               const int count = value.toInt(&isCount); // {"delay": 60}, and not {"level": 10}
               return !field.contains(length) &&        // "silence for an hour" begins now
                      ((!isCount && when && when->time) || DurationParser::seconds(value) ||
                       (count > 0 && (count == wait || count * 60 == wait)));
           });
}

bool SecondQuestion::isAnswer(const QString &text) const {
    return wish_.kind == DeedWish::none && !isBareOkay(toldBeside(text, wish_, false));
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

Task<TurnResult> SecondQuestion::afterCalls(TurnResult answer, QList<BrainAction> unclear) {
    isCallAsked_ = true;
    TurnResult after = co_await ask(true);
    if (after.actions.isEmpty()) {
        after.text = LabelledAnswer(after.text).spoken();
        const bool isRefused = DeedWish::isRefusal(after.text); // maybe only the unclear field
        const BrainAction &first = unclear.first();
        const bool isLeft = isRefused ? !first.deed || asksForLater(first, wish_.said)
                                      : DeedWish::isAskedBackOrRefused(after.text);
        if (isLeft || after.text.endsWith('?')) // the user is to decide
            co_return after;
        if (isRefused) // it is heard beside what is done of it
            std::tie(answer.text, answer.isHeard) = std::pair(after.text, false);
        answer.actions = std::move(unclear);
        co_return answer;
    }
    if (!answer.text.isEmpty()) // now there is only "Done!"
        std::tie(after.text, after.isHeard) = std::tie(answer.text, answer.isHeard);
    for (const BrainAction &left : unclear.sliced(1)) // which needn't have been called again
        if (after.actions.size() < unclear.size() && isForgottenIn(after.actions, left))
            after.actions += left;
    BrainAction &mended = after.actions.last();
    for (const BrainAction &action : std::as_const(unclear))
        for (const QString &field :
             action.unused) // unless it is called otherwise now, or more often
            if (after.actions.size() <= unclear.size() &&
                !mended.call.contains(field.section(": ", 1), Qt::CaseInsensitive))
                mended.unused += field;
    co_return after;
}

bool SecondQuestion::isSettled(const TurnResult &answer, const DoneActions &done) const {
    const bool isHeard = answer.isHeard && !answer.text.isEmpty();
    const bool isLost =
        answer.hasLostActions || std::ranges::any_of(done.actions, &BrainAction::isUnknown);
    if (isEndAsked_ || done.isAny(DeedOutcome::Kind::askedBack))
        return true;
    const bool onlyAsks = wish_.kind == DeedWish::none &&
                          std::ranges::none_of(done.actions, [](const BrainAction &action) {
                              return action.deed && effectOf(*action.deed) != Effect::none;
                          });
    if (isLost || onlyAsks)
        return onlyAsks && (isHeard || !(isLost || isPromise(answer.text)));
    const bool isRiddle = // "Why do bees hum? They forgot the words."
        !answer.text.endsWith('?') && !DeedWish::isRefusal(answer.text);
    if (done.actions.isEmpty())
        return (isHeard || !answer.written.isEmpty() ||
                (DeedWish::isAskedBackOrRefused(answer.text) && !isRiddle)) &&
               !(wish_.asks() && wish_.kind == DeedWish::order);
    const QString served = wordsOf(done) + (isHeard ? ' ' + answer.text : QString());
    return !done.isAny(DeedOutcome::Kind::notFound) &&
           leftOut(wish_, done, services_.clock.now()).isEmpty() &&
           wish_.lostIn(served, done.deeds(), services_.clock.now()).isEmpty();
}

/// Words about what was read or reckoned are the answer, whatever the request looks like.
static bool isToldOf(const DoneActions &done, const QString &answer) {
    QString read;
    for (const DeedOutcome &outcome : done.outcomes)
        if (outcome.hasAnswer())
            read += outcome.text + '\n';
    return OwnWords(read).tellOf(answer);
}

/// What the user is to hear of both its answers. Of what was done, Vebo tells.
LabelledAnswer SecondQuestion::heardOf(const TurnResult &second, const TurnResult &first,
                                       const DoneActions &done) const {
    LabelledAnswer lines(second.text);
    const bool isFirstOpen = !first.isHeard && !done.hasFailed();
    if (lines.areWordsEnough) {
        if (isFirstOpen && lines.answer.isEmpty())
            lines.answer = first.text;
        constexpr V::Phrase promises[] = {"i", "io", "lo"}; // "don't tell anyone": "I won't."
        const bool isReply =
            wish_.kind == DeedWish::talk && Request(lines.answer).words().prefix(promises);
        if (isBareClaim(lines.answer, wish_) && !isReply)
            lines.answer.clear();
        return lines;
    }
    const bool hasActed = done.deeds() > 0 || !second.actions.isEmpty();
    if (!lines.isLabelled || done.hasFailed() || (!hasActed && wish_.kind > DeedWish::talk))
        lines.answer = toldBeside(lines.answer, wish_, hasActed);
    if (first.isHeard ? OwnWords(first.text).tellOf(lines.answer)
                      : !lines.isLabelled && isBareOkay(lines.answer))
        lines.answer.clear();
    const bool isServed = hasActed || !lines.refusal.isEmpty() || !lines.question.isEmpty();
    if (isFirstOpen && lines.answer.isEmpty())
        lines.answer =
            isToldOf(done, first.text) ? first.text : toldBeside(first.text, wish_, isServed);
    return lines;
}

QString SecondQuestion::nothingDone(const DoneActions &done, const QString &said) const {
    if (std::ranges::any_of(done.outcomes, &DeedOutcome::hasAnswer) && !isPromise(said))
        return said; // about what was read or reckoned
    if (const QString words = toldBeyondDeeds(said, wish_); !words.isEmpty())
        return localized("Non ho fatto nulla, ho solo risposto: «%1»",
                         "I haven't done anything, only answered: “%1”")
            .arg(words);
    return doLikely_() ? QString() : localized("Non ho fatto nulla.", "I haven't done anything.");
}

/// Told where the brain doesn't say so. `hasCalled`: when it was asked what is missing
QString SecondQuestion::forgottenIn(const DoneActions &done, bool hasCalled) const {
    const QString served = wordsOf(done);
    const QDateTime now = services_.clock.now();
    const bool hasWritten = // and all orders may be about the text
        std::ranges::any_of(done.actions, [](const BrainAction &action) {
            return action.deed && isOneOf<deed::Write>(*action.deed);
        });
    const auto isForgotten = [&, told = ToldTimes(served, now)](const Clause &part) {
        const bool isOrder = !hasWritten && DeedWish::of(part) == DeedWish::order;
        return (isOrder && done.deeds() < ordersIn(wish_.parts)) ||
               (!hasCalled &&
                !std::ranges::all_of(part.words, std::bind_front(&ToldTimes::hold, told)));
    };
    return std::ranges::any_of(wish_.lostIn(served, done.deeds(), now), isForgotten)
               ? localized("Altro non ho fatto.", "I haven't done anything else.")
               : QString();
}

Task<TurnResult> SecondQuestion::beforeTheEnd(TurnResult answer, DoneActions done) {
    isEndAsked_ = true;
    brain_.record({questionBeforeTheEnd(wish_, done, answer, services_.clock.now())});
    TurnResult next = co_await ask(done.actions.isEmpty());
    const bool hasCalled = !next.actions.isEmpty(); // maybe only for what was done
    next.actions = withoutDoubles(next.actions, done.actions, services_.clock.now());
    next.actions.removeIf([](const BrainAction &action) { return !action.deed; });
    const LabelledAnswer lines = heardOf(next, answer, done);
    next.text = lines.spoken();
    if (const QString list = LabelledAnswer(next.written).answer; !list.isEmpty())
        next.written = list;
    if (lines.refusal.isEmpty() && lines.question.isEmpty() &&
        !DeedWish::isAskedBackOrRefused(next.text)) {
        done.actions += next.actions;
        const bool isAnswered = !next.text.isEmpty() || (answer.isHeard && !answer.text.isEmpty());
        const QStringList left =
            hasCalled ? QStringList() : leftOut(wish_, done, services_.clock.now());
        if (done.deeds() == 0 && !isAnswered)
            undone_ = nothingDone(done, answer.text);
        else if (!left.isEmpty())
            undone_ = localized("Non ho potuto tener conto di: %1.", "I couldn't make use of: %1.")
                          .arg(left.join("; "));
        else if (!lines.isLabelled && wish_.kind != DeedWish::none &&
                 (done.deeds() > 0 || wish_.asks()))
            undone_ = forgottenIn(done, hasCalled);
    }
    if (!next.actions.isEmpty())
        co_return next;
    next.text = (next.text + ' ' + std::exchange(undone_, {})).trimmed();
    brain_.forgetLast(); // it is to remember what was said, and not how it was asked
    if (!next.text.isEmpty() && (answer.isHeard || next.text != answer.text))
        brain_.record(
            {localized("l'utente ha sentito solo: ", "the user has only heard: ") + next.text});
    co_return next;
}

} // namespace vebo
