/*
 * Weighs what a brain's calls came to against what the user wished, and words the question that a
 * brain gets before a request ends. Actions and outcomes are parallel lists: the outcome at an
 * index belongs to the action at the same index, and the code pairs them without a check. The
 * counts and flags look at these lists alone, while the comparisons with the wish also search the
 * told words for times, reckoned from now. questionBeforeTheEnd() gathers its facts from the same
 * lists and then adds the kinds of line that the brain may answer in.
 */
#include "assistant/turns/what_was_done.h"

#include "assistant/turns/user_wish.h"
#include "base/fenced_text.h"
#include "base/one_of.h"
#include "base/text.h"
#include "brains/tool_brain.h"
#include "language/own_words.h"
#include "language/spoken_moments.h"
#include "language/text_normalizer.h"

namespace vebo {

// Of four calls, one unknown and one that only read, 4 - 1 - 1 = 2 count as deeds. One that failed
// still counts.
qsizetype DoneActions::deeds() const {
    return actions.size() - std::ranges::count_if(actions, &BrainAction::isUnknown) -
           std::ranges::count_if(outcomes, &DeedOutcome::hasAnswer);
}

bool DoneActions::isAny(DeedOutcome::Kind kind) const {
    return std::ranges::count(outcomes, kind, &DeedOutcome::kind) > 0;
}

bool DoneActions::hasFailed() const {
    // The outcomes set the bound, so there must be an action for each of them. A call without a
    // deed is no failure here, and neither is a deed that asked back.
    for (qsizetype i = 0; i < outcomes.size(); ++i)
        if (actions[i].deed && !outcomes[i].hasAnswer() && // else it has read that
            outcomes[i].kind != DeedOutcome::Kind::done &&
            outcomes[i].kind != DeedOutcome::Kind::askedBack)
            return true;
    return false;
}

bool DoneActions::hasWritten() const {
    // The outcome isn't looked at, so a write that failed counts too.
    return std::ranges::any_of(actions, [](const BrainAction &action) {
        return action.deed && isOneOf<deed::Write>(*action.deed);
    });
}

QString DoneActions::told() const {
    QString told;
    for (const DeedOutcome &outcome : outcomes)
        if (outcome.kind == DeedOutcome::Kind::done && !outcome.hasAnswer())
            told += outcome.text + '\n';
    return told;
}

QString DoneActions::words() const {
    QStringList words;
    for (const BrainAction &action : actions)
        words += action.deed ? action.call : QString();
    for (const DeedOutcome &outcome : outcomes)
        words += outcome.text;
    // A backslash followed by the letter n, as a line break is escaped in a call, becomes a space;
    // else the n would stick to the next word and hide it from the search for times.
    return words.join('\n').replace("\\n", " ");
}

bool DoneActions::serve(const UserWish &wish, const QString &answer, const QDateTime &now) const {
    const SpokenMoments told(words() + '\n' + answer, now);
    // The flag is added as one: for two wishes, one deed and an answer are enough, as 1 + 1 >= 2.
    // For a kind from order upwards the answer counts only if the user also asks something.
    const bool isAnswered = !answer.isEmpty() && (wish.asks() || wish.kind < DeedWish::order);
    return deeds() + isAnswered >= wish.count() && told.tellAllOf(wish.said);
}

QStringList DoneActions::unused(const UserWish &wish, const QDateTime &now) const {
    QString told;
    // Only the outcomes are searched, not the calls as in words(): a value may stand in its own
    // call and would then seem used.
    for (const DeedOutcome &outcome : outcomes)
        told += outcome.text + '\n';
    const OwnWords own(wish.said), words(told);
    const SpokenMoments times(told, now);
    QStringList unused;
    for (const BrainAction &action : actions)
        for (const QString &field : action.unused) {
            // Takes all that follows the first ": ", so "repeat: every week" gives "every week".
            const QString value = field.section(": ", 1);
            // The times are looked up once, when the lambda is made. Inside it, told is what the
            // outcomes tell of the value's times, not the text above.
            const auto isTold = [&, told = times.toldIn(value)](const QString &word) {
                return words.contain(word) || told.contains(word);
            };
            const bool isMeant = // "until five" for 17:00
                !SpokenMoments(value, now).toldIn(wish.said).isEmpty();
            const bool saysLittle = // "a bit"
                OwnWords({}).addedBy(value).isEmpty() && OwnWords({}).tellNumbersOf(value);
            // One word that the outcomes lack is enough to keep the whole value, but only if the
            // user said it or named the same time. What a brain made up by itself is thus left
            // out.
            if (!saysLittle && !std::ranges::all_of(TextNormalizer::words(value), isTold) &&
                (own.tellOf(value) || isMeant))
                unused += value;
        }
    unused.removeDuplicates();
    return unused;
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
// It brings its own line break, since the lines before it end without one.
const Text nothing{"\nNONE, se non manca nulla", "\nNONE, if nothing is missing"};

} // namespace

QString questionBeforeTheEnd(const UserWish &wish, const DoneActions &done,
                             const TurnResult &answer, const QDateTime &now) {
    QStringList deeds;
    Reads reads = Reads::nothing;
    // Unlike in deeds(), what was only read is listed too. The highest kind of read among the
    // deeds then decides for the whole list.
    for (qsizetype i = 0; i < done.outcomes.size(); ++i)
        if (const auto &deed = done.actions[i].deed) {
            deeds += done.outcomes[i].text;
            reads = std::max(reads, readsOf(*deed));
        }
    QString facts;
    // Each line is filled before it joins the facts, so a "%1" in the user's own words isn't taken
    // for a gap by a later line. An empty value leaves its line out.
    const auto tell = [&facts](const Text &line, const QString &what) {
        if (!what.isEmpty())
            facts += localized(line).arg(what) + '\n';
    };
    tell({"Controlla prima di finire. L'utente ha detto: «%1»",
          "Check before the end. The user said: “%1”"},
         wish.said);
    const QString all = deeds.join('\n');
    // One deed that has read something puts all the results in the fence, not just its own.
    tell({"Fatto finora: %1", "Done so far: %1"}, deeds.isEmpty()
                                                      ? localized("nulla", "nothing at all")
                                                  : reads == Reads::nothing ? all
                                                                            : fenced(all));
    tell({"Non se n'è tenuto conto: %1", "No use was made of: %1"},
         done.unused(wish, now).join("; "));
    // With no deed and no question the brain's words may be the very thing wanted: WORDS is
    // offered and NONE is not, so it must commit itself. In all other cases it is the reverse.
    const bool mayBeWords = deeds.isEmpty() && !wish.asks();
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
