#include "assistant/turns/second_question.h"

#include <QRegularExpression>

#include "assistant/services.h"
#include "assistant/turns/held_answer.h"
#include "assistant/turns/thinking.h"
#include "assistant/turns/wanted_calls.h"
#include "base/fenced_text.h"
#include "base/text.h"
#include "brains/tools/brain_loop.h"
#include "language/duration_parser.h"
#include "language/own_words.h"
#include "language/sentence_splitter.h"
#include "language/text_request.h"

namespace vebo {

namespace {

/// An answer to the question before the end.
struct Labelled {
    QString answer, refusal, question;
    bool isLabelled = false;

    static const QRegularExpression &label() {
        static const QRegularExpression form(R"(\b(ANSWER|CANNOT|ASK):\s*|\b(?:NONE|(SAY))\b\W*)");
        return form;
    }
    Labelled(const QString &text, const QString &unsaid) {
        static const QRegularExpression nothing(R"(\A\W*(?:none|nothing|niente|nulla)?\W*\z)",
                                                QRegularExpression::CaseInsensitiveOption);
        isLabelled = text.contains(nothing) || text.contains(label());
        for (auto all = label().globalMatch(text); all.hasNext();) {
            const auto one = all.next();
            const qsizetype end = all.hasNext() ? all.peekNext().capturedStart() : text.size();
            const QString said = text.sliced(one.capturedEnd(), end - one.capturedEnd()).trimmed();
            const QString name = one.captured(1);
            if (one.hasCaptured(2))
                answer = unsaid;
            if (!name.isEmpty() && !said.contains(nothing))
                (name == "ANSWER" ? answer : name == "ASK" ? question : refusal) = said;
        }
        if (!refusal.isEmpty() && !DeedWish::isRefusal(refusal)) // "book a taxi"
            refusal = localized("Questo non riesco a farlo: «%1».", "I can't do this: “%1”.")
                          .arg(refusal);
    }
    QString spoken() const {
        QStringList lines{answer, refusal, question};
        lines.removeAll(QString());
        return lines.join(' ');
    }
};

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
    const int seconds = DurationParser::seconds(said).value_or(0);
    const auto isLength = [seconds](int count) { // "half an hour" for 30
        return count > 0 && (seconds == count || seconds == 60 * count || seconds == 3600 * count);
    };
    QStringList values;
    for (const BrainAction &action : done.actions)
        for (const QString &field : action.unused)
            values += field.section(": ", 1);
    values.removeIf([&](const QString &value) {
        return !(own.tellOf(value) || isLength(value.toInt())) ||
               std::ranges::any_of(done.outcomes, [&](const DeedOutcome &outcome) {
                   return outcome.text.contains(value, Qt::CaseInsensitive);
               });
    });
    return values;
}

qsizetype ordersIn(const QList<Clause> &parts) {
    return std::ranges::count_if(
        parts, [](const Clause &part) { return DeedWish::of(part) == DeedWish::order; });
}

QString questionBeforeTheEnd(const QString &said, const DoneActions &done, const QString &unsaid) {
    QStringList deeds;
    for (qsizetype i = 0; i < done.outcomes.size(); ++i) {
        const auto &deed = done.actions[i].deed;
        const bool isForeign = deed && readsOf(*deed) != Reads::nothing;
        deeds += isForeign ? fenced(done.outcomes[i].text) : done.outcomes[i].text;
    }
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
         unsaid);
    return facts +
           localized(
               "Se vuole qualcosa che non è ancora fatto, chiama ora lo strumento. Per il "
               "resto rispondi solo con queste righe, e solo con quelle che servono:\n"
               "SAY, se quelle tue parole vanno dette così come sono, perché rispondono e non "
               "parlano di cose fatte o da fare\n"
               "ANSWER: altrimenti quello che di esse vuole sapere, leggere o sentirsi dire\n"
               "CANNOT: quello che vuole che sia fatto e che non puoi fare\n"
               "ASK: quello che devi sapere per farlo\n"
               "NONE, se non deve sentire altro",
               "If they want something that isn't done yet, call the tool for it now. For "
               "the rest answer in these lines alone, and only in those that are needed:\n"
               "SAY, if those words of yours are to be heard as they are, since they answer "
               "and don't speak of deeds\n"
               "ANSWER: else what of them the user wants to know, to read or to be told\n"
               "CANNOT: what they want done and you can't do\n"
               "ASK: what you must know to do it\n"
               "NONE, if they need to hear nothing more");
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
    for (const BrainAction &action : std::as_const(unclear))
        for (const QString &field : action.unused) // it may only be left out now
            if (const QString name = '"' + field.section(": ", 0, 0) + '"';
                !after.actions.last().call.contains(name))
                after.actions.last().unused += field;
    co_return after;
}

bool SecondQuestion::isSettled(const TurnResult &answer, const DoneActions &done) const {
    const bool isAsking = std::ranges::any_of(done.outcomes, [](const DeedOutcome &outcome) {
        return outcome.kind == DeedOutcome::Kind::askedBack;
    });
    const bool isAnswered = answer.isHeard && !answer.text.isEmpty();
    if (isEndAsked_ || isAsking || (wish_.kind == DeedWish::none && isAnswered))
        return true;
    if (answer.hasLostActions || wish_.kind == DeedWish::none)
        return !answer.hasLostActions;
    if (done.actions.isEmpty())
        return wish_.parts.size() < 2 && (isAnswered || !answer.written.isEmpty() ||
                                          DeedWish::isAskedBackOrRefused(answer.text));
    return (isAnswered || !wish_.asks()) && leftOut(wish_.said, done).isEmpty() &&
           (done.actions.size() >= wish_.parts.size() ||
            wish_.partsBeyond(wordsOf(done)).isEmpty());
}

/// For brains that label nothing, and tell again what they claimed: what tells the user something,
/// or asks them, is worth hearing. That a wish is fulfilled adds little to what they said.
QString SecondQuestion::newsIn(const QString &answer, const QString &known, bool hasActed) const {
    const qsizetype least = wish_.kind == DeedWish::none    ? 0
                            : wish_.asks()                  ? 1
                            : wish_.kind == DeedWish::order ? 8
                                                            : 3;
    SentenceSplitter splitter;
    QStringList sentences = splitter.feed(answer) + QStringList(splitter.flush());
    if (!wish_.asks())
        sentences = {answer};
    sentences.removeIf([&](const QString &sentence) {
        return !DeedWish::isAskedBackOrRefused(sentence) &&
               ((hasActed && sentence.size() <= HeldAnswer::longestWord) || // "Done!"
                OwnWords(known).addedBy(sentence).size() < least);
    });
    return sentences.join(' ').trimmed();
}

Task<TurnResult> SecondQuestion::beforeTheEnd(TurnResult answer, DoneActions done) {
    isEndAsked_ = true;
    const QString unsaid = answer.isHeard ? QString() : answer.text;
    brain_.record({questionBeforeTheEnd(wish_.said, done, unsaid)});
    TurnResult next = co_await ask(done, done.actions.isEmpty());
    next.actions = withoutDoubles(next.actions, done.actions, services_.clock.now());
    if (wish_.kind == DeedWish::none) // whoever wants more may be another
        next.actions.removeIf([](const BrainAction &action) {
            return !action.deed || effectOf(*action.deed) != Effect::none;
        });
    next.written.remove(Labelled::label());
    const Labelled lines(next.text, unsaid);
    const QString known = wish_.said + (answer.isHeard ? answer.text : QString());
    const QString second = lines.isLabelled ? lines.spoken() : newsIn(next.text, known, true);
    const bool hasCalled = !done.actions.isEmpty() || answer.hasLostActions;
    const bool isDismissed = lines.isLabelled && hasCalled && wish_.kind != DeedWish::none;
    next.text = second.isEmpty() && !isDismissed ? newsIn(unsaid, known, hasCalled) : second;
    const bool isExplained = !lines.refusal.isEmpty() || !lines.question.isEmpty() ||
                             DeedWish::isAskedBackOrRefused(next.text);
    const bool isAnswered = !next.text.isEmpty() || (answer.isHeard && !answer.text.isEmpty());
    const auto deeds = next.actions.size() + std::ranges::count_if(done.actions, [](auto &action) {
                           return !action.isUnknown();
                       });
    const QString lost = leftOut(wish_.said, done).join("; ");
    if (deeds == 0 && !isAnswered)
        next.text = localized("Non ho fatto nulla.", "I haven't done anything.");
    else if (!lost.isEmpty() && !lines.isLabelled)
        next.text =
            localized("Non ho potuto tener conto di: %1.", "I couldn't make use of: %1.").arg(lost);
    else if (!isExplained && wish_.kind != DeedWish::none &&
             (answer.hasLostActions ||
              (ordersIn(wish_.partsBeyond(wordsOf(done))) > 0 &&
               deeds + (isAnswered && !wish_.asks()) < ordersIn(wish_.parts))))
        next.text =
            (next.text + localized(" Altro non ho fatto.", " I haven't done anything else."))
                .trimmed();
    if (!next.actions.isEmpty())
        co_return next;
    brain_.forgetLast(); // it is to remember what was said, and not how it was asked
    if (!next.text.isEmpty() && next.text != unsaid)
        brain_.record(
            {localized("l'utente ha sentito solo: ", "the user has only heard: ") + next.text});
    co_return next;
}

} // namespace vebo
