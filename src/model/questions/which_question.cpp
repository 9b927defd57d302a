/*
 * Asks which candidates a deed is for and does it to those that the words name. answer() tells a
 * refusal, a choice and unrelated words apart. A choice goes to perform(), which runs onChosen and
 * enters the request and its outcome in the history.
 */
#include "model/questions/which_question.h"

#include "base/text.h"
#include "language/leaning_words.h"
#include "language/vocabulary/answers.h"
#include "model/skill_io.h"

namespace vebo {

DeedOutcome WhichQuestion::ask(const QString &line, const QList<Candidate> &candidates) {
    candidates_ = candidates;
    Question::ask(line);
    return {.text = line, .kind = DeedOutcome::Kind::askedBack};
}

OpenMatter::Reception WhichQuestion::answer(const UserWords &words) {
    const Request said(words.text);
    const bool isNone = isOneOf<intent::Deny>(words.answer) ||
                        said.words().isOneOf(V::skipQuestion) ||
                        wantedBack(said.words()) == BackWish::waveOff;
    if (words.areForThis() && isNone) {
        io_.speak(localized("Ok, lascio stare.", "Okay, I'll leave it."), SpeechKind::answer);
        return Reception::answered;
    }
    // No value means the words name nothing here, and take() then restores the deadline; an empty
    // list has the question repeated.
    const auto chosen = chosenIn(words.text, candidates_, io_.clock().now());
    if (!chosen)
        return Reception::notMine;
    if (chosen->isEmpty()) {
        askAgain();
        return Reception::askedBack;
    }
    running_.start(perform(words.text, *chosen));
    return Reception::answered;
}

// Both parameters are taken by value, since references could dangle once the coroutine is
// suspended at co_await.
Task<> WhichQuestion::perform(QString words, QStringList chosen) {
    const auto perform = onChosen; // which may ask again
    const int request = io_.history().add({History::Kind::request, words});
    const DeedOutcome outcome = co_await perform(chosen);
    io_.history().complete(request, {words, outcome.text, io_.clock().now(), "choice",
                                     Exchange::isText(outcome.text)});
}

} // namespace vebo
