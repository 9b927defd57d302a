#include "assistant/turns/second_question.h"

#include <QRegularExpression>

#include "assistant/services.h"
#include "assistant/turns/labelled_answer.h"
#include "assistant/turns/thinking.h"
#include "assistant/turns/wanted_calls.h"
#include "base/fenced_text.h"
#include "base/text.h"
#include "brains/tools/brain_loop.h"
#include "language/own_words.h"
#include "language/text_request.h"

namespace vebo {

namespace {

/// As they were called, and as Vebo has told of them
QString wordsOf(const DoneActions &done) {
    QStringList words;
    for (qsizetype i = 0; i < done.outcomes.size(); ++i)
        words += QString(done.actions[i].call).replace("\\n", " ") + ' ' + done.outcomes[i].text;
    return words.join('\n');
}

/// What the user has said and the brain has passed on, but the deeds had no use for: "every week"
QStringList leftOut(const QString &said, const DoneActions &done) {
    const OwnWords own(said);
    QStringList values;
    for (const BrainAction &action : done.actions)
        for (const QString &field : action.unused)
            values += field.section(": ", 1);
    values.removeIf([&](const QString &value) {
        return !own.tellOf(value) ||
               std::ranges::any_of(done.outcomes, [&](const DeedOutcome &outcome) {
                   return outcome.text.contains(value, Qt::CaseInsensitive);
               });
    });
    return values;
}

/// As the call names them
QStringList fieldsOf(const BrainAction &action) {
    static const QRegularExpression name(R"([{,](\w+):)");
    QStringList names;
    for (const auto &one : name.globalMatch(action.call))
        names += one.captured(1);
    return names;
}

qsizetype ordersIn(const QList<Clause> &parts) {
    return std::ranges::count_if(
        parts, [](const Clause &part) { return DeedWish::of(part) == DeedWish::order; });
}

QString questionBeforeTheEnd(const QString &said, const DoneActions &done,
                             const TurnResult &answer) {
    QStringList deeds;
    for (qsizetype i = 0; i < done.outcomes.size(); ++i)
        if (const auto &deed = done.actions[i].deed)
            deeds += readsOf(*deed) != Reads::nothing ? fenced(done.outcomes[i].text)
                                                      : done.outcomes[i].text;
    QString facts;
    const auto tell = [&facts](const Text &line, const QString &what) {
        if (!what.isEmpty())
            facts += localized(line).arg(what) + '\n';
    };
    tell({"Controlla prima di finire. L'utente ha detto: «%1»",
          "Check before the end. The user said: “%1”"},
         said);
    tell({"Fatto finora: %1", "Done so far: %1"},
         deeds.isEmpty() ? localized("nulla", "nothing at all") : deeds.join("; "));
    tell({"Non se n'è tenuto conto: %1", "No use was made of: %1"}, leftOut(said, done).join("; "));
    tell({"Non ha ancora sentito queste tue parole: «%1»",
          "These words of yours they haven't heard yet: “%1”"},
         answer.isHeard ? QString() : answer.text);
    tell({"Ha già sentito: «%1»", "They have heard: “%1”"},
         answer.isHeard ? answer.text : QString());
    return facts +
           localized("Se vuole qualcosa che non è ancora fatto, chiama ora lo strumento. Per il "
                     "resto rispondi solo con queste righe, e solo con quelle che servono:\n"
                     "ANSWER: quello che vuole sapere, leggere o sentirsi dire, senza una parola "
                     "su ciò che fai o hai fatto\n"
                     "CANNOT: quello che vuole che sia fatto e che non puoi fare\n"
                     "ASK: quello che devi sapere per farlo\n"
                     "NONE, se non manca nulla",
                     "If they want something that isn't done yet, call the tool for it now. For "
                     "the rest answer in these lines alone, and only in those that are needed:\n"
                     "ANSWER: what they want to know, to read or to be told, without a word about "
                     "what you do or have done\n"
                     "CANNOT: what they want done and you can't do\n"
                     "ASK: what you must know to do it\n"
                     "NONE, if nothing is missing");
}

} // namespace

Task<TurnResult> SecondQuestion::ask(DoneActions done, bool isSeen) {
    std::optional<Thinking> thinking;
    if (isSeen)
        thinking.emplace(services_.model, services_.turn);
    const QStringList tools =
        BrainLoop::followUpTools(done.actions, TextRequest::asksForText(wish_.said));
    const auto next = co_await brain_.followUp(tools, [](const QString &) {});
    TurnResult answer = next && next->end != AnswerEnd::brokenOff ? *next : TurnResult();
    answer.isHeard = false;
    co_return answer;
}

Task<TurnResult> SecondQuestion::afterCalls(TurnResult answer, QList<BrainAction> unclear,
                                            DoneActions done) {
    isCallAsked_ = true;
    TurnResult after = co_await ask(std::move(done), true);
    if (after.actions.isEmpty()) {
        if (DeedWish::isAskedBackOrRefused(after.text))
            co_return after;
        answer.actions = std::move(unclear);
        co_return answer;
    }
    if (wish_.toldBeside(after.text).isEmpty()) // "Done!"
        std::tie(after.text, after.isHeard) = std::tie(answer.text, answer.isHeard);
    // A field that goes while no other comes is left out, and not only called otherwise.
    BrainAction &mended = after.actions.last();
    for (const BrainAction &action : std::as_const(unclear))
        if (std::ranges::all_of(fieldsOf(mended), [&](const QString &field) {
                return fieldsOf(action).contains(field);
            }))
            for (const QString &field : action.unused)
                if (!fieldsOf(mended).contains(field.section(": ", 0, 0)))
                    mended.unused += field;
    co_return after;
}

bool SecondQuestion::isSettled(const TurnResult &answer, const DoneActions &done) const {
    const auto isAny = [&](DeedOutcome::Kind kind) {
        return std::ranges::count(done.outcomes, kind, &DeedOutcome::kind) > 0;
    };
    const bool isHeard = answer.isHeard && !answer.text.isEmpty();
    const bool isLost =
        answer.hasLostActions || std::ranges::any_of(done.actions, &BrainAction::isUnknown);
    if (isEndAsked_ || isAny(DeedOutcome::Kind::askedBack))
        return true;
    if (isLost || wish_.kind == DeedWish::none)
        return wish_.kind == DeedWish::none && (isHeard || !isLost);
    if (done.actions.isEmpty())
        return (isHeard || !answer.written.isEmpty() ||
                DeedWish::isAskedBackOrRefused(answer.text)) &&
               !(wish_.asks() && wish_.kind == DeedWish::order);
    return (isHeard || !wish_.asks()) && !isAny(DeedOutcome::Kind::notFound) &&
           leftOut(wish_.said, done).isEmpty() &&
           (wish_.parts.size() < 2 || wish_.partsBeyond(wordsOf(done)).isEmpty());
}

/// What the user is to hear of both its answers. `hasActed`: Vebo tells what came of it.
LabelledAnswer SecondQuestion::heardOf(const QString &second, const TurnResult &first,
                                       bool hasActed) const {
    LabelledAnswer lines(second);
    if (!hasActed || !lines.isLabelled)
        lines.answer = wish_.toldBeside(lines.answer);
    if (first.isHeard && OwnWords(first.text).tellOf(lines.answer))
        lines.answer.clear();
    const bool isServed = hasActed || !lines.refusal.isEmpty() || !lines.question.isEmpty();
    if (!first.isHeard && lines.answer.isEmpty() && (!isServed || wish_.asks()))
        lines.answer = wish_.kind == DeedWish::none ? first.text : wish_.toldBeside(first.text);
    return lines;
}

/// Told where the brain doesn't say so.
QString SecondQuestion::undone(const DoneActions &done, bool isAnswered, bool isBelieved) const {
    const qsizetype deeds = done.deeds();
    if (deeds == 0 && !isAnswered)
        return localized("Non ho fatto nulla.", "I haven't done anything.");
    if (deeds > 0 && isBelieved)
        return {};
    if (const QStringList lost = leftOut(wish_.said, done); !lost.isEmpty())
        return localized("Non ho potuto tener conto di: %1.", "I couldn't make use of: %1.")
            .arg(lost.join("; "));
    const bool isForgotten = (deeds > 0 || wish_.asks()) && deeds < ordersIn(wish_.parts) &&
                             ordersIn(wish_.partsBeyond(wordsOf(done))) > 0;
    return isForgotten ? localized("Altro non ho fatto.", "I haven't done anything else.")
                       : QString();
}

Task<TurnResult> SecondQuestion::beforeTheEnd(TurnResult answer, DoneActions done) {
    isEndAsked_ = true;
    brain_.record({questionBeforeTheEnd(wish_.said, done, answer)});
    TurnResult next = co_await ask(done, done.actions.isEmpty());
    const bool hasCalled = !next.actions.isEmpty();
    next.actions = withoutDoubles(next.actions, done.actions, services_.clock.now());
    const bool onlyRepeats = hasCalled && next.actions.isEmpty(); // what was done
    const bool mayAct = wish_.kind != DeedWish::none;             // else others may want that
    next.actions.removeIf([mayAct](const BrainAction &action) {
        return !action.deed || (!mayAct && effectOf(*action.deed) != Effect::none);
    });
    const LabelledAnswer lines =
        heardOf(next.text, answer, done.deeds() > 0 || !next.actions.isEmpty());
    next.text = lines.spoken();
    if (const QString list = LabelledAnswer(next.written).answer; !list.isEmpty())
        next.written = list;
    if (lines.refusal.isEmpty() && lines.question.isEmpty() &&
        !DeedWish::isAskedBackOrRefused(next.text)) {
        done.actions += next.actions;
        const bool isAnswered = !next.text.isEmpty() || (answer.isHeard && !answer.text.isEmpty());
        next.text =
            (next.text + ' ' + undone(done, isAnswered, lines.isLabelled || onlyRepeats)).trimmed();
    }
    if (!next.actions.isEmpty())
        co_return next;
    brain_.forgetLast(); // it is to remember what was said, and not how it was asked
    if (!next.text.isEmpty() && (answer.isHeard || next.text != answer.text))
        brain_.record(
            {localized("l'utente ha sentito solo: ", "the user has only heard: ") + next.text});
    co_return next;
}

} // namespace vebo
