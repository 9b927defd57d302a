/*
 * Writes the last question that a brain gets before its turn ends. questionBeforeTheEnd() lists
 * what the user said, what was done, what may be lost and what the brain has said, then the forms
 * in which it may answer. wordsOf() gives calls and outcomes as one text to search, and leftOut()
 * finds values that a tool didn't use and the user may miss. Lines with nothing to tell are
 * dropped.
 */
#include "assistant/turns/what_is_missing.h"

#include "assistant/turns/told_times.h"
#include "base/fenced_text.h"
#include "base/text.h"
#include "language/duration_parser.h"
#include "language/own_words.h"
#include "language/text_normalizer.h"
#include "language/when.h"

namespace vebo {

QString wordsOf(const DoneActions &done) {
    QStringList words;
    for (qsizetype i = 0; i < done.actions.size(); ++i)
        words +=
            QString(done.actions[i].call).replace("\\n", " ") + ' ' + done.outcomes.value(i).text;
    return words.join('\n');
}

/// "A bit" says nothing that could get lost.
static bool tells(const QString &value) {
    constexpr V::Phrase amounts[] = {"bit", "little", "slightly", "po", "leggermente", "poco"};
    const Request said(value);
    // Beyond two words there is something besides the amount, as in "a bit of fresh milk".
    return said.words().count() > 2 || !said.words().containsAnyOf(amounts);
}

QStringList leftOut(const UserWish &wish, const DoneActions &done, const QDateTime &now) {
    const OwnWords own(wish.said);
    // Two views: this one has the calls too, while toldOfDeeds has just the outcomes. A value that
    // stands in a call alone was passed on but hasn't been told as done.
    const ToldTimes told(wordsOf(done), now);
    QString texts;
    for (const DeedOutcome &outcome : done.outcomes)
        texts += outcome.text + '\n';
    const OwnWords outcomes(texts);
    const ToldTimes toldOfDeeds(texts, now);
    QStringList left;
    for (const BrainAction &action : done.actions)
        for (const QString &field : action.unused) {
            // A field reads "name: value", and later colons stay in the value.
            const QString value = field.section(": ", 1);
            const bool isTold =
                std::ranges::all_of(TextNormalizer::words(value), [&](const QString &word) {
                    return outcomes.contain(word) ||
                           (ToldTimes::isOne(word) && toldOfDeeds.hold(word));
                });
            // A length may have become bare minutes: for "half an hour before", 1800 / 60 is 30
            // and matches a value of "30". The user's own phrase is then listed, as the number
            // would say little.
            const auto notice = std::ranges::find_if(wish.parts, [&](const Clause &part) {
                const int minutes = DurationParser::seconds(part.text).value_or(0) / 60;
                return minutes > 0 && value.toInt() == minutes && !told.holdLengthOf(part.text);
            });
            const auto when = When::of(value, now); // "until five"
            const auto hour = DurationParser::clockTime(wish.said);
            // Hours are compared by twelve, so 17:00 fits a "five" in the request.
            const bool isHour =
                when && when->time && hour && !isTold && when->time->hour() % 12 == hour->hour % 12;
            if (notice != wish.parts.end())
                left += notice->text;
            else if (isHour || (value.toInt() == 0 && own.tellOf(value) && !isTold &&
                                tells(value))) // not "3"
                left += value;
        }
    // Several actions may have left out the same value.
    left.removeDuplicates();
    return left;
}

namespace {

/// How it is to answer.
const Text beginning{
    "Se vuole qualcosa che non è ancora fatto, chiama ora lo strumento. Per il resto rispondi solo "
    "con queste righe, e solo con quelle che servono:\n",
    "If they want something that isn't done yet, call the tool for it now. For the rest answer in "
    "these lines alone, and only in those that are needed:\n"};
/// For a brain that takes words for a deed says them again.
const Text words{
    "WORDS, se non vuole che sia fatto nulla, ma solo parole, per esempio un testo, un "
    "programma o un elenco, e le tue vanno bene\n",
    "WORDS, if they want nothing done but only words, such as a text, a plan or a "
    "list, and yours are right\n"};
const Text rest{"ANSWER: quello che vuole sapere, leggere o sentirsi dire, senza una parola su ciò "
                "che fai o hai fatto\n"
                "CANNOT: quello che vuole che sia fatto e che non puoi fare\n"
                "ASK: quello che devi sapere per farlo",
                "ANSWER: what they want to know, to read or to be told, without a word about what "
                "you do or have done\n"
                "CANNOT: what they want done and you can't do\n"
                "ASK: what you must know to do it"};
// The line break comes first because the text before it ends without one.
const Text nothing{"\nNONE, se non manca nulla", "\nNONE, if nothing is missing"};

} // namespace

QString questionBeforeTheEnd(const UserWish &wish, const DoneActions &done,
                             const TurnResult &answer, const QDateTime &now) {
    QStringList deeds, open;
    Reads reads = Reads::nothing;
    for (qsizetype i = 0; i < done.outcomes.size(); ++i)
        if (const auto &deed = done.actions[i].deed) {
            deeds += done.outcomes[i].text;
            // The highest degree counts: one deed that reads something is enough to fence the
            // whole list.
            reads = std::max(reads, readsOf(*deed));
        }
    for (const Clause &part : wish.lostIn(wordsOf(done), done.deeds(), now))
        open += part.text;
    QString facts;
    const auto tell = [&facts](const Text &line, const QString &what) {
        // Each line is filled before it is appended, so a "%1" in the user's words isn't taken for
        // a place to fill.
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
    // With nothing done the whole request is open, and the line above says so already.
    if (!deeds.isEmpty())
        tell({"Forse manca ancora: «%1»", "Perhaps still missing: “%1”"}, open.join("”, “"));
    tell({"Non se n'è tenuto conto: %1", "No use was made of: %1"},
         leftOut(wish, done, now).join("; "));
    // Only a request that led to no deed and asks nothing may be met by words. The brain may then
    // confirm its words but isn't offered NONE; in other cases it is the reverse.
    const bool mayBeWords = deeds.isEmpty() && !wish.asks();
    // What was heard comes first, as it needs no repeating. An answer without text leaves this
    // line out.
    tell(answer.isHeard ? Text{"Ha già sentito: «%1»", "They have heard: “%1”"}
         : mayBeWords   ? Text{"Non ha ancora sentito queste tue parole: «%1»",
                             "These words of yours they haven't heard yet: “%1”"}
                      : Text{"Non sentirà queste tue parole; ripeti solo ciò che ha chiesto: «%1»",
                             "They won't hear these words of yours; repeat only what they have "
                             "asked for: “%1”"},
         answer.text);
    return facts + localized(beginning) + (mayBeWords ? localized(words) : QString()) +
           localized(rest) + (mayBeWords ? QString() : localized(nothing));
}

} // namespace vebo
