#include "assistant/turns/second_question.h"

#include <functional>

#include <QRegularExpression>

#include "assistant/services.h"
#include "assistant/turns/deed_performer.h"
#include "assistant/turns/telling.h"
#include "assistant/turns/thinking.h"
#include "assistant/turns/told_times.h"
#include "assistant/turns/wanted_calls.h"
#include "base/fenced_text.h"
#include "base/text.h"
#include "brains/tools/brain_loop.h"
#include "language/duration_parser.h"
#include "language/own_words.h"
#include "language/sentence_splitter.h"
#include "language/text_request.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/everyday.h"
#include "language/when.h"

namespace vebo {

namespace {

/// As they were called, and as Vebo has told of them
QString wordsOf(const DoneActions &done) {
    QStringList words;
    for (qsizetype i = 0; i < done.actions.size(); ++i)
        words +=
            QString(done.actions[i].call).replace("\\n", " ") + ' ' + done.outcomes.value(i).text;
    return words.join('\n');
}

/// What the user has said and the brain has passed on, but the deeds had no use for: "every week",
/// "an hour before"
QStringList leftOut(const UserWish &wish, const DoneActions &done, const QDateTime &now) {
    const OwnWords own(wish.said);
    const ToldTimes told(wordsOf(done), now);
    QStringList left;
    for (const BrainAction &action : done.actions)
        for (const QString &field : action.unused) {
            const QString value = field.section(": ", 1);
            const bool isTold = std::ranges::any_of(done.outcomes, [&](const DeedOutcome &outcome) {
                return outcome.text.contains(value, Qt::CaseInsensitive);
            });
            const auto notice = std::ranges::find_if(wish.parts, [&](const Clause &part) {
                const int minutes = DurationParser::seconds(part.text).value_or(0) / 60;
                return minutes > 0 && value.toInt() == minutes && !told.holdLengthOf(part.text);
            });
            if (notice != wish.parts.end())
                left += notice->text;
            else if (own.tellOf(value) && !isTold)
                left += value;
        }
    return left;
}

/// As the call names them
QStringList fieldsOf(const BrainAction &action) {
    static const QRegularExpression name(R"re([{,]"?(\w+)"?:)re");
    QStringList names;
    for (const auto &one : name.globalMatch(action.call))
        names += one.captured(1);
    return names;
}

/// One timer of several, while others are there
bool isForgottenIn(const QList<BrainAction> &actions, const BrainAction &left) {
    const auto nameOf = [](Deed deed) { return nameIn(deed) ? *nameIn(deed) : QString(); };
    QStringList names;
    for (const BrainAction &one : actions)
        if (one.deed && left.deed && one.deed->index() == left.deed->index())
            names += nameOf(*one.deed);
    return !names.isEmpty() && !names.contains(nameOf(*left.deed), Qt::CaseInsensitive);
}

/// What it keeps for the user
const QStringList kept = [] {
    QStringList kinds;
    for (const V::Phrase kind : V::kindsOfThings)
        if (!isOneOf(kind, V::functionWords))
            kinds += QString::fromLatin1(kind);
    return kinds;
}();

/// "Set", "added", "cancelled"
bool tellsOfDeeds(const QString &word) {
    return std::ranges::any_of(
        V::aims, [&](const auto &aim) { return Clause{word, {word}}.tells(aim.first); });
}

QStringList tellingWords(const QString &text) {
    QStringList words = OwnWords({}).addedBy(text);
    words.removeIf([](const QString &word) {
        return isOneOf(QStringView(word), V::yes) || isOneOf(QStringView(word), V::joints);
    });
    return words;
}

/// "Call mum", "transfer 50 to Sam", and neither "my cat died" nor "heads or tails"
bool mayBeOrder(const UserWish &wish) {
    const QStringList words = wish.parts.size() == 1 ? wish.parts[0].words : QStringList();
    return wish.kind == DeedWish::talk && words.size() > 1 && !words.contains("or") &&
           !words.contains("o") && !isOneOf(QStringView(words[0]), V::functionWords) &&
           !isSmall(words[0]);
}

/// Whether an answer may be about the deed that was wanted: it has a word of the request, unless
/// that gives a choice, or one for deeds.
bool isAboutDeed(const QString &answer, const UserWish &wish) {
    QStringList words;
    for (const Clause &part : wish.parts)
        if (!part.words.contains("or") && !part.words.contains("o"))
            words += part.words;
    const OwnWords own(words.join(' '));
    return std::ranges::any_of(tellingWords(answer), [&](const QString &word) {
        return own.contain(word) || tellsOfDeeds(word);
    });
}

/// "Heads.", "Squats, lunges and a bridge.": it says nothing of anybody or anything, and the user
/// wants nothing that Vebo keeps or does for them.
bool isMereText(const QString &answer, const UserWish &wish) {
    static const QRegularExpression saying(
        R"(\b(?:i|we|am|is|are|was|were|has|have|had|will|can|io|ci|è|sono|ho|ha|sta|sto|sarà)\b|['’]\w)",
        QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption);
    return !tellingWords(answer).isEmpty() && !answer.contains(saying) &&
           !isAboutDeed(answer, wish) && std::ranges::none_of(wish.parts, [](const Clause &part) {
               return part.isForOthers() || namesTime(Request(part.text).words()) ||
                      std::ranges::any_of(part.words, &tellsOfDeeds);
           });
}

/// What an answer tells beyond the orders themselves: of those Vebo says what came of them. No
/// words do for a deed, unless they ask or refuse, or are more than any announcement: "plan a day
/// in Rome". `isConfirmed`: the brain has said in its second answer that nothing is to be done.
QString toldBeside(const QString &answer, const UserWish &wish, bool isConfirmed) {
    constexpr int ofText = 6;
    if (isMereText(answer, wish))
        return answer;
    QStringList ordered; // and whatever Vebo keeps
    for (const Clause &part : wish.mayAnswer ? Clause::of(wish.said) : wish.parts)
        if (DeedWish::of(part) >= DeedWish::deed)
            ordered += part.telling() + kept;
    const OwnWords own(wish.said), orders(ordered.join(' '));
    const auto isOfDeeds = [&](const QString &word) {
        return orders.contain(word) || tellsOfDeeds(word);
    };
    const auto isNew = [&](const QString &word) { return !own.contain(word) && !isOfDeeds(word); };
    const bool doWordsHelp = (wish.kind != DeedWish::order && (isConfirmed || !mayBeOrder(wish))) ||
                             wish.asks() || wish.mayAnswer ||
                             std::ranges::count_if(tellingWords(answer), isNew) >= ofText;
    const auto tellsMore = [&](const QString &sentence) { // and not "Done! The alarm is set."
        const QStringList words = tellingWords(sentence);
        const auto ofDeeds = std::ranges::count_if(words, isOfDeeds);
        const bool isTold =
            wish.kind == DeedWish::none // "Yes, it is."
                ? words.isEmpty() || ofDeeds < words.size()
                : (wish.asks() || std::ranges::any_of(words, isNew)) && 2 * ofDeeds < words.size();
        return isTold || !own.tellNumbersOf(sentence);
    };
    SentenceSplitter splitter;
    QStringList sentences = splitter.feed(answer) + QStringList(splitter.flush());
    sentences.removeIf([&](const QString &one) {
        return !DeedWish::isAskedBackOrRefused(one) && !(doWordsHelp && tellsMore(one));
    });
    return sentences.join(' ').trimmed();
}

qsizetype ordersIn(const QList<Clause> &parts) {
    return std::ranges::count_if(
        parts, [](const Clause &part) { return DeedWish::of(part) == DeedWish::order; });
}

/// How it is to answer where nothing was done: in a word whether words are enough, for a brain that
/// takes them for a deed says them again.
const Text whenNothingIsDone{
    "Se vuole che sia fatto qualcosa, chiama ora lo strumento. Altrimenti rispondi con una sola di "
    "queste righe:\n"
    "WORDS, se non vuole che sia fatto nulla, ma solo parole, per esempio un testo, un programma o "
    "un elenco, e le tue vanno bene\n"
    "CANNOT: quello che vuole che sia fatto e che non puoi fare\n"
    "ASK: quello che devi sapere per farlo",
    "If they want something done, call the tool for it now. Else answer in one of these lines "
    "alone:\n"
    "WORDS, if they want nothing done but only words, such as a text, a plan or a list, and yours "
    "are right\n"
    "CANNOT: what they want done and you can't do\n"
    "ASK: what you must know to do it"};
const Text whenSomethingIsDone{
    "Se vuole qualcosa che non è ancora fatto, chiama ora lo strumento. Per il resto rispondi solo "
    "con queste righe, e solo con quelle che servono:\n"
    "ANSWER: quello che vuole sapere, leggere o sentirsi dire, senza una parola su ciò che fai o "
    "hai fatto\n"
    "CANNOT: quello che vuole che sia fatto e che non puoi fare\n"
    "ASK: quello che devi sapere per farlo\n"
    "NONE, se non manca nulla",
    "If they want something that isn't done yet, call the tool for it now. For the rest answer in "
    "these lines alone, and only in those that are needed:\n"
    "ANSWER: what they want to know, to read or to be told, without a word about what you do or "
    "have done\n"
    "CANNOT: what they want done and you can't do\n"
    "ASK: what you must know to do it\n"
    "NONE, if nothing is missing"};

QString questionBeforeTheEnd(const UserWish &wish, const DoneActions &done,
                             const TurnResult &answer, const QDateTime &now) {
    QStringList deeds, open;
    Reads reads = Reads::nothing;
    for (qsizetype i = 0; i < done.outcomes.size(); ++i)
        if (const auto &deed = done.actions[i].deed) {
            deeds += done.outcomes[i].text;
            reads = std::max(reads, readsOf(*deed));
        }
    for (const Clause &part : wish.lostIn(wordsOf(done), now))
        open += part.text;
    QString facts;
    const auto tell = [&facts](const Text &line, const QString &what) {
        if (!what.isEmpty())
            facts += localized(line).arg(what) + '\n';
    };
    tell({"Controlla prima di finire. L'utente ha detto: «%1»",
          "Check before the end. The user said: “%1”"},
         wish.said);
    const QString all = deeds.join('\n');
    tell({"Fatto finora: %1", "Done so far: %1"}, deeds.isEmpty()
                                                      ? localized("nulla", "nothing at all")
                                                  : reads == Reads::nothing ? all
                                                                            : fenced(all));
    if (!deeds.isEmpty())
        tell({"Forse manca ancora: «%1»", "Perhaps still missing: “%1”"}, open.join("”, “"));
    tell({"Non se n'è tenuto conto: %1", "No use was made of: %1"},
         leftOut(wish, done, now).join("; "));
    tell(answer.isHeard ? Text{"Ha già sentito: «%1»", "They have heard: “%1”"}
                        : Text{"Non ha ancora sentito queste tue parole: «%1»",
                               "These words of yours they haven't heard yet: “%1”"},
         answer.text);
    return facts +
           localized(deeds.isEmpty() && !wish.asks() ? whenNothingIsDone : whenSomethingIsDone);
}

} // namespace

bool asksForLater(const BrainAction &action, const QString &said) {
    const int wait = DurationParser::seconds(said).value_or(0);
    return action.deed && tellingOf(*action.deed).aim != Aim::note &&
           std::ranges::any_of(action.unused, [&](const QString &field) {
               const QString value = field.section(": ", 1);
               const auto when = When::of(value, QDateTime::currentDateTime());
               const int count = value.toInt(); // {"delay": 60}
               return (when && when->time) || DurationParser::seconds(value) ||
                      (count > 0 && (count == wait || count * 60 == wait));
           });
}

bool isBareOkay(const QString &answer) {
    return OwnWords({}).tellNumbersOf(answer) &&
           std::ranges::all_of(tellingWords(answer), tellsOfDeeds);
}

bool SecondQuestion::isAnswer(const QString &text) const {
    return wish_.kind == DeedWish::none && !tellingWords(toldBeside(text, wish_, true)).isEmpty();
}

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
        after.text = LabelledAnswer(after.text).spoken();
        const bool isRefused = DeedWish::isRefusal(after.text); // maybe only the unclear field
        const BrainAction &first = unclear.first();
        if (isRefused ? !first.deed || asksForLater(first, wish_.said)
                      : DeedWish::isAskedBackOrRefused(after.text))
            co_return after;
        answer.actions = std::move(unclear);
        co_return answer;
    }
    if (!answer.text.isEmpty()) // now there is only "Done!"
        std::tie(after.text, after.isHeard) = std::tie(answer.text, answer.isHeard);
    for (const BrainAction &left : unclear.sliced(1)) // which needn't have been called again
        if (isForgottenIn(after.actions, left))
            after.actions += left;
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
    const bool onlyAsks = wish_.kind == DeedWish::none &&
                          std::ranges::none_of(done.actions, [](const BrainAction &action) {
                              return action.deed && effectOf(*action.deed) != Effect::none;
                          });
    if (isLost || onlyAsks)
        return onlyAsks && (isHeard || !isLost);
    if (done.actions.isEmpty())
        return (isHeard || !answer.written.isEmpty() ||
                DeedWish::isAskedBackOrRefused(answer.text)) &&
               !(wish_.asks() && wish_.kind == DeedWish::order);
    const QString served = wordsOf(done) + (isHeard ? ' ' + answer.text : QString());
    return !isAny(DeedOutcome::Kind::notFound) &&
           leftOut(wish_, done, services_.clock.now()).isEmpty() &&
           wish_.lostIn(served, services_.clock.now()).isEmpty();
}

/// What the user is to hear of both its answers. `hasActed`: Vebo tells what came of it.
LabelledAnswer SecondQuestion::heardOf(const QString &second, const TurnResult &first,
                                       bool hasActed) const {
    LabelledAnswer lines(second);
    if (lines.areWordsEnough) {
        if (!first.isHeard && lines.answer.isEmpty())
            lines.answer = first.text;
        if (isBareOkay(lines.answer))
            lines.answer.clear();
        return lines;
    }
    if (!hasActed || !lines.isLabelled)
        lines.answer = toldBeside(lines.answer, wish_, lines.isLabelled);
    if (first.isHeard ? OwnWords(first.text).tellOf(lines.answer)
                      : !lines.isLabelled && isBareOkay(lines.answer))
        lines.answer.clear();
    const bool isServed = hasActed || !lines.refusal.isEmpty() || !lines.question.isEmpty();
    if (!first.isHeard && lines.answer.isEmpty() &&
        (!isServed || (wish_.asks() && !(hasActed && isBareOkay(first.text)))))
        lines.answer = toldBeside(first.text, wish_, lines.isLabelled);
    return lines;
}

/// Told where the brain doesn't say so. `said`: what it has answered
QString SecondQuestion::undone(const DoneActions &done, const QString &said, bool isAnswered,
                               bool isBelieved) const {
    const qsizetype deeds = done.deeds();
    if (deeds == 0 && !isAnswered) {
        if (!tellingWords(said).isEmpty() && !isAboutDeed(said, wish_))
            return localized("Non ho fatto nulla, ho solo risposto: «%1»",
                             "I haven't done anything, only answered: “%1”")
                .arg(said);
        return doLikely_() ? QString()
                           : localized("Non ho fatto nulla.", "I haven't done anything.");
    }
    if (const QStringList lost = leftOut(wish_, done, services_.clock.now()); !lost.isEmpty())
        return localized("Non ho potuto tener conto di: %1.", "I couldn't make use of: %1.")
            .arg(lost.join("; "));
    const QString served = wordsOf(done);
    const QDateTime now = services_.clock.now();
    const auto isOwed = [&, told = ToldTimes(served, now)](const Clause &part) {
        const bool isOrder = DeedWish::of(part) == DeedWish::order;
        return (isOrder && deeds < ordersIn(wish_.parts)) ||
               !std::ranges::all_of(part.words, std::bind_front(&ToldTimes::hold, told));
    };
    const bool isForgotten = !isBelieved && (deeds > 0 || wish_.asks()) &&
                             std::ranges::any_of(wish_.lostIn(served, now), isOwed);
    return isForgotten ? localized("Altro non ho fatto.", "I haven't done anything else.")
                       : QString();
}

Task<TurnResult> SecondQuestion::beforeTheEnd(TurnResult answer, DoneActions done) {
    isEndAsked_ = true;
    brain_.record({questionBeforeTheEnd(wish_, done, answer, services_.clock.now())});
    TurnResult next = co_await ask(done, done.actions.isEmpty());
    const bool hasCalled = !next.actions.isEmpty();
    next.actions = withoutDoubles(next.actions, done.actions, services_.clock.now());
    const bool onlyRepeats = hasCalled && next.actions.isEmpty(); // what was done
    const bool mayAct =                                           // else others may want that
        wish_.kind != DeedWish::none || isBareOkay(answer.text);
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
        next.text = (next.text + ' ' +
                     undone(done, answer.text, isAnswered, lines.isLabelled || onlyRepeats))
                        .trimmed();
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
