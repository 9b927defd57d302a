/*
 * Asks a brain once more, at the end of a request, what the user still waits for. isNeeded decides
 * whether that is worth a question, question writes it from the request, the deeds and the words
 * so far, and ask sends it and splits the reply: the calls go back to the caller, the labelled
 * lines into BrainWords. isTrue is a separate step, which puts an answer before the witness. A
 * request may have several lines, the last being the newest and those before it what it goes on
 * from.
 */
#include "assistant/turns/last_check.h"

#include "assistant/turns/labelled_answer.h"
#include "assistant/turns/left_out.h"
#include "base/fenced_text.h"
#include "base/log.h"
#include "base/text.h"
#include "language/clause.h"
#include "language/text_normalizer.h"
#include "model/judge.h"

namespace vebo {

namespace {

/// How it is to answer.
const Text beginning{
    "Se vuole qualcosa che non è ancora fatto, chiama ora lo strumento. Per il resto rispondi solo "
    "con queste righe, e solo con quelle che servono:\n",
    "If they want something that isn't done yet, call the tool for it now. For the rest answer in "
    "these lines alone, and only in those that are needed:\n"};
// Offered only while nothing was called; after a call NONE takes its place.
const Text wordsEnough{
    "WORDS, se non vuole che sia fatto o segnato nulla, ma solo parole, per esempio un consiglio o "
    "una traduzione, e le tue vanno bene\n",
    "WORDS, if they want nothing done or kept but only words, such as some advice or a "
    "translation, and yours are right\n"};
// LabelledAnswer reads these labels, so a change here needs one there. They stay English in the
// Italian text, too.
const Text rest{"ANSWER: quello che vuole sapere, leggere o sentirsi dire, senza una parola su ciò "
                "che fai o hai fatto\n"
                "CANNOT: quello che vuole che sia fatto e che non puoi fare\n"
                "ASK: quello che devi sapere per farlo",
                "ANSWER: what they want to know, to read or to be told, without a word about what "
                "you do or have done\n"
                "CANNOT: what they want done and you can't do\n"
                "ASK: what you must know to do it"};
const Text nothing{"\nNONE, se non manca nulla", "\nNONE, if nothing is missing"};

} // namespace

/// "How do you spell it, and in ten minutes tell me to call Ben"
static bool goesOn(const QString &request) {
    constexpr qsizetype fewestWords = 4;
    // Only the newest line is looked at. Its first part is skipped, as it is the wish itself: in
    // the example above, what follows the comma has more than four words and counts as a further
    // wish. Adding !isEmpty() keeps an empty list from being stepped past its end.
    const QString last = request.section('\n', -1); // before it stands what it completes
    const QList<QStringView> parts = Clause::cut(last);
    return std::any_of(parts.begin() + !parts.isEmpty(), parts.end(), [](QStringView part) {
        return TextNormalizer::words(part.toString()).size() >= fewestWords;
    });
}

/// Of a request and what it goes on from: what was only asked before has its answer.
static QString wishesOf(const QString &request) {
    // Splitting gives at least one line, even for an empty request, so there is one to take. That
    // last line stays, whatever it wishes, and only earlier ones are dropped.
    QStringList lines = request.trimmed().split('\n');
    const QString last = lines.takeLast();
    lines.removeIf([](const QString &line) { return DeedWish::of(line) == DeedWish::none; });
    return (lines << last).join('\n');
}

bool LastCheck::mayLack(const DoneActions &done) const {
    return mayLeaveOut(wishesOf(said_), done.told());
}

bool LastCheck::isNeeded(const BrainWords &words, const DoneActions &done,
                         bool hasLostActions) const {
    // ask sets this, and only beginAgain clears it, so one round has one check at most.
    if (isAsked_)
        return false;
    // Each of these is reason enough, before any wish is weighed against what was done.
    if (hasLostActions || done.hasFailed() ||
        std::ranges::any_of(done.actions, &BrainAction::isUnknown))
        return true;
    if (done.hasDeed() || done.isLeft())
        return mayLack(done);
    // Here no deed was done or left. A check is worth it if the words are about a wish or the
    // request goes on, unless the brain has asked the user something: then the next move is
    // theirs.
    const QString said = words.all();
    const bool isAskedBack = // "I can't repeat it. Shall I remind you this Tuesday?"
        DeedWish::isAskedBack(said) || (DeedWish::isRefusal(said) && said.endsWith('?'));
    return (words.wish() != DeedWish::none || goesOn(said_)) && !isAskedBack;
}

QString LastCheck::question(const BrainWords &words, const DoneActions &done) const {
    QStringList deeds;
    Reads reads = Reads::nothing;
    // Outcomes and actions belong together by their index, so there must be an action for each
    // outcome. Those with an answer aren't listed as deeds.
    for (qsizetype i = 0; i < done.outcomes.size(); ++i)
        if (const auto &deed = done.actions[i].deed; deed && !done.outcomes[i].hasAnswer()) {
            deeds += done.outcomes[i].text;
            // The highest level counts for the whole list: one deed above Reads::nothing is enough
            // to have all of it fenced below.
            reads = std::max(reads, readsOf(*deed));
        }
    const QString all = deeds.isEmpty() ? localized("nulla", "nothing at all") : deeds.join('\n');
    const bool mayBeWords = done.actions.isEmpty();
    const Text held =
        mayBeWords ? Text{"Non ha ancora sentito queste tue parole: «%1»",
                          "These words of yours they haven't heard yet: “%1”"}
                   : Text{"Non sentirà queste tue parole; ripeti solo ciò che ha chiesto: «%1»",
                          "They won't hear these words of yours; repeat only what they have asked "
                          "for: “%1”"};
    const auto quoted = [](const Text &line, const QString &text) {
        return text.isEmpty() ? QString() : localized(line).arg(text) + '\n';
    };
    // With a single line lastIndexOf gives -1, so this is 0 and nothing stands before. In "Tea\nat
    // nine" it is 4: "at nine" is what the user said, and "Tea" came before.
    const qsizetype last = said_.trimmed().lastIndexOf('\n') + 1;
    const QString before = said_.trimmed().first(last).simplified();
    // Each piece gets its argument before the pieces are joined, so a "%1" in somebody's words
    // isn't filled in by a later one.
    return localized("Controlla prima di finire. L'utente ha detto: «%1»\n",
                     "Check before the end. The user said: “%1”\n")
               .arg(said_.trimmed().sliced(last)) +
           (before.isEmpty() ? QString()
                             : localized("Prima, e forse già fatto: «%1»\n",
                                         "Before that, and maybe done already: “%1”\n")
                                   .arg(before)) +
           localized("Fatto finora: ", "Done so far: ") +
           (reads == Reads::nothing ? all : fenced(all)) + '\n' +
           quoted({"Ha già sentito: «%1»", "They have heard: “%1”"}, words.heard()) +
           quoted(held, words.held().join(' ')) + localized(beginning) +
           (mayBeWords ? localized(wordsEnough) : QString()) + localized(rest) +
           (mayBeWords ? QString() : localized(nothing));
}

// The task holds its own copy of `done`, which is read again after the wait. `words` is only a
// reference and has to outlive the task, as does this LastCheck.
Task<TurnResult> LastCheck::ask(BrainWords &words, DoneActions done) {
    qCInfo(assistantLog, "last check of %lld calls", qlonglong(done.actions.size()));
    isAsked_ = true;
    brain_.record(question(words, done));
    brain_.expectNoText();
    const auto given = co_await brain_.followUp();
    // An answer that breaks off counts as none: its calls and words are dropped, and the result
    // starts out empty.
    isUnanswered_ = !given || given->end == AnswerEnd::brokenOff;
    TurnResult next = isUnanswered_ ? TurnResult() : *given;
    // Only the deed is compared, not how it ended, so a call with the very same deed isn't made
    // again. Calls without a deed go, too.
    next.actions.removeIf([&](const BrainAction &action) { // some repeat what they have done
        return !action.deed || std::ranges::find(done.actions, action.deed, &BrainAction::deed) !=
                                   done.actions.end();
    });
    const bool isCalling = !next.actions.isEmpty();
    // After something was read, text without labels isn't taken over as words for the user.
    if (const LabelledAnswer lines(next.text);
        !isUnanswered_ && (lines.isLabelled || !done.hasRead()))
        words.take(lines, isCalling, !done.hasDeed() && !done.hasFailed());
    if (!isCalling)
        brain_.forgetLast(); // it is to remember what was said, and not how it was asked
    // What is to be said is in `words` by now; left here, it could be told twice.
    next.text.clear();
    next.written.clear();
    co_return next;
}

Task<std::optional<bool>> LastCheck::isTrue(QString answer, DoneActions done) const {
    const auto isTrue =
        co_await Judge(witness_).isTrue({.said = said_, .done = done.settled(), .answer = answer});
    // Only a clear false counts as untrue. An empty optional isn't equal to false, so an unclear
    // verdict is logged as "may be" and handed on as it is.
    qCInfo(assistantLog, "the answer %s true", isTrue == false ? "isn't" : "may be");
    co_return isTrue;
}

} // namespace vebo
