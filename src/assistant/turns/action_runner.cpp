/*
 * Takes a request from a brain's first answer to its end, in rounds run by goOn. A round carries
 * out the actions of the latest answer, and what came of them picks the next step: ask the brain
 * again, ask the user, let the brain read the outcomes, have the work checked, or end. One Turn
 * holds the state of the request. The coroutines share it with the callbacks of a question to the
 * user, so that a yes or no resumes it in goOnAfter.
 */
#include "assistant/turns/action_runner.h"

#include "assistant/deeds/deed_question.h"
#include "assistant/services.h"
#include "assistant/turns/brain_words.h"
#include "assistant/turns/labelled_answer.h"
#include "assistant/turns/last_check.h"
#include "assistant/turns/left_out.h"
#include "assistant/turns/user_wish.h"
#include "assistant/voice/thinking.h"
#include "base/characters.h"
#include "base/one_of.h"
#include "base/text.h"
#include "base/visible_text.h"
#include "brains/tools/brain_loop.h"
#include "language/spoken_text.h"
#include "language/text_normalizer.h"
#include "language/words.h"
#include "language/words_of_text.h"
#include "model/notch/notch.h"
#include "model/state/voice_state.h"

namespace vebo {

/// A request, from the brain's first answer to the last word about it.
struct ActionRunner::Turn {
    // Only a reference: questions may keep the Turn after finish has returned, and the brain has
    // to outlive them.
    ToolBrain &brain;
    RouteHints hints;
    BrainWords words;
    LastCheck check;
    DoneActions done = {};
    QList<CalledDeeds::Question> questions = {}; ///< for the user
    QString written = {};                        ///< what of its answers can only be read
    bool isCallAsked = false;                    ///< what one of its calls was to mean
    bool hasNews = false;                        ///< which the brain has yet to read
    bool isTold = false;                         ///< Vebo has said what came of a deed
    bool isRefused = false;                      ///< by the user, what they were asked last
    bool hasLied = false;                        ///< about what is done, says the judge
    QString unchecked = {}; ///< what of its words no model has called true or untrue

    TurnSoFar soFar() const;
    QString doubts() const;
    bool mayWant(const CalledDeeds::Question &refused, const QDateTime &now) const;
};

Task<> ActionRunner::finish(TurnResult result, BrainWords words, ToolBrain &brain,
                            RouteHints hints) {
    // Turn has no constructor: these arguments fill its first four members in their order, so a
    // member put before or among them breaks this call.
    co_await goOn(std::make_shared<Turn>(brain, hints, words,
                                         LastCheck(brain, services_.brains.any, hints.said())),
                  result);
}

/// It has only begun, and tells by itself how it goes on.
static bool isToldOnScreen(const BrainAction &action) {
    return action.deed &&
           isOneOf<deed::AgentTask, deed::ShowMe, deed::Walkthrough, deed::Draw>(*action.deed);
}

// The branches of a round stand in order of precedence: doubts about calls go to the brain first,
// then questions to the user, then news to the brain, then the last check. A step that gives
// another result starts the next round with it; the others leave the loop.
Task<> ActionRunner::goOn(SharedTurn turn, TurnResult result) {
    constexpr qsizetype mostActions = 12; // a model that repeats itself asks for hundreds
    constexpr int mostRounds = 8;
    CalledDeeds called(services_, performer_, turn->brain, turn->hints);
    const auto heard = [this] { // an answer is one speech, which grows
        return std::pair(services_.history.last(History::Kind::speech),
                         services_.history.lastSpeech());
    };
    for (int number = 1; number <= mostRounds; ++number) {
        if (!result.written.isEmpty()) {
            turn->written = result.written;
            services_.result.showAnswer(withoutHidden(result.written));
        }
        // Has to come before the cut: of 15 actions 12 stay and the loss is noted, which the last
        // check is told of.
        result.hasLostActions |= result.actions.size() > mostActions;
        result.actions.resize(std::min(result.actions.size(), mostActions));
        services_.turn.isInTalk = result.actions.isEmpty() && !result.hasLostActions;
        // Taken before the wait, as carryOut may speak: the first part shows a new speech, the
        // text one that has grown.
        const auto heardBefore = heard();
        const auto round = co_await called.carryOut(result, turn->isCallAsked);
        turn->isTold |=
            heard() != heardBefore || std::ranges::any_of(round.done.actions, isToldOnScreen);
        turn->done.actions += round.done.actions;
        turn->done.outcomes += round.done.outcomes;
        turn->hasNews |= round.done.hasRead();
        const bool isAnswered = turn->words.wish() == DeedWish::none &&
                                turn->words.all().size() > TurnSoFar::longestWord;
        const bool isServed = isAnswered || turn->done.hasDeed() || turn->hasNews;
        QList<BrainAction> doubtful = round.unclear;
        // While the user has got nothing yet, calls they don't seem to want go back to the brain
        // once, before the user is asked about them.
        if (round.isUnwanted && !isServed && !turn->isCallAsked) // maybe it is but a wrong hour
            for (const CalledDeeds::Question &question : round.questions)
                doubtful += question.action;
        if (!doubtful.isEmpty()) {
            result = co_await askAgain(turn, doubtful);
            continue;
        }
        // A wanted call is put to the user in any case. Where the words wish for no deed, mayWant
        // is false, so after a full answer an unwanted call is dropped without a question.
        for (const CalledDeeds::Question &question : round.questions)
            if (!question.isUnwanted || !isServed || turn->mayWant(question, services_.clock.now()))
                turn->questions += question;
        if (!turn->questions.isEmpty()) {
            const bool isSettled = isAnswered && !turn->hasNews;
            if (isSettled) // the question may be but a misled brain's
                say(*turn, turn->words.weigh(turn->soFar()));
            // The loop ends here but the turn doesn't: the callbacks made in ask keep it until the
            // user answers.
            co_return ask(turn);
        }
        // Cleared as it is handed over, or the next round would let the brain read the same
        // outcomes again.
        if (std::exchange(turn->hasNews, false)) {
            const auto next = co_await followUp(turn);
            if (!next)
                co_return;
            result = *next;
            if (!result.actions.isEmpty())
                turn->check.beginAgain();
            continue;
        }
        // After a no the turn ends without a check, which might bring up again what was just
        // refused.
        if (turn->isRefused ||
            !turn->check.isNeeded(turn->words, turn->done, result.hasLostActions))
            co_return co_await end(turn);
        result = co_await turn->check.ask(turn->words, turn->done);
        if (result.actions.isEmpty())
            co_return co_await end(turn);
    }
    // Reached when the eighth round still gave another result; that one isn't carried out.
    say(*turn,
        localized("Mi fermo qui: erano troppi passi.", "I've stopped: it took too many steps."));
}

void ActionRunner::ask(const SharedTurn &turn) {
    if (!turn->done.hasDeed())
        services_.history.noteNothingDone();
    // The copies hold the shared pointer itself, though turn comes in as a reference, so the Turn
    // lives as long as either callback does.
    const auto answered = [=, this](bool isAgreed) {
        return [=, this] { return start(goOnAfter(turn, isAgreed)); };
    };
    services_.confirmations.requestYes(turn->questions.first().text, answered(true),
                                       answered(false));
}

Task<> ActionRunner::start(Task<> work) {
    goingOn_.start(std::move(work));
    co_return;
}

Task<> ActionRunner::goOnAfter(SharedTurn turn, bool isAgreed) {
    // Needs a question in the list, which goOn makes sure of before it calls ask. Taking it out
    // keeps goOn from asking it again.
    const CalledDeeds::Question asked = turn->questions.takeFirst();
    turn->hints.turn = services_.turn.turn; // what comes then answers the yes or no
    turn->isCallAsked = true;
    turn->isRefused = !isAgreed;
    turn->done.settle(asked.action, asked.text, isAgreed);
    if (isAgreed)
        co_return co_await goOn(turn, {.actions = {asked.action}, .isAgreed = true});
    const bool isRead = std::holds_alternative<deed::Look>(*asked.action.deed);
    turn->brain.record(isRead ? "not read: the user doesn't want that. Answer without it."
                              : "not done: the user doesn't want that");
    // A refused look still leaves the brain an answer to give, so it is called as if there were
    // news; a refused deed leaves it nothing to read.
    turn->hasNews |= isRead;
    co_await goOn(turn, {});
}

Task<TurnResult> ActionRunner::askAgain(SharedTurn turn, QList<BrainAction> unclear) {
    turn->isCallAsked = true;
    const Thinking thinking(services_.model, services_.turn);
    const auto next = co_await turn->brain.followUp();
    TurnResult after = next && next->end != AnswerEnd::brokenOff ? *next : TurnResult();
    const bool isQuestion = after.text.endsWith('?');
    // With neither a call nor a question the brain has nothing better to offer: a refusal in its
    // words is still said, and the unclear calls go back to goOn, now with isCallAsked set.
    if (after.actions.isEmpty() && !isQuestion) {
        if (const QString said = LabelledAnswer(after.text).spoken();
            DeedWish::isRefusal(said)) // a part of it
            say(*turn, said);
        co_return TurnResult{.actions = unclear};
    }
    if (isQuestion || DeedWish::isRefusal(after.text)) { // else it only says the same again
        turn->words.drop();
        turn->words.end(after.text);
    }
    co_return after;
}

Task<std::optional<TurnResult>> ActionRunner::followUp(SharedTurn turn) {
    Thinking thinking(services_.model, services_.turn);
    turn->words.drop(); // it may have guessed what was found out
    auto next = co_await turn->brain.followUp(turn->words.listener([&](const QString &sentence) {
        thinking.end();
        say(*turn, sentence);
    }));
    if (next && next->end != AnswerEnd::brokenOff) {
        turn->words.end(next->text);
        co_return next;
    }
    // The first line that fits is said: after words already heard only the break is told, then
    // come the findings themselves, and last the reasons for having none.
    const QString found = BrainLoop::fallbackSpeech(turn->done.outcomes);
    say(*turn, !turn->words.heard().isEmpty()
                   ? localized("La risposta si è interrotta, e non ho fatto altro.",
                               "The answer broke off, and I haven't done anything more.")
               : !found.isEmpty()                  ? found
               : turn->brain.isHeldBackByPrivacy() ? Brains::noPrivateBrainLine()
               : turn->done.hasRead()
                   ? localized("Ho letto il testo, ma adesso nessun modello risponde.",
                               "I've read the text, but no model is answering now.")
                   : Brains::noAnswerLine());
    co_return std::nullopt;
}

/// "Here's your day" leaves all of it to be told.
static bool tellsOf(const QString &answer, const QString &found, const QString &request) {
    constexpr V::Phrase announcing[] = {"ecco", "here", "let me", "let s", "vediamo"};
    constexpr V::Phrase yesOrNo[] = {"no", "si", "yes"};
    // Words of the request prove nothing: asked for the weather in Rome, an answer with "Rome"
    // doesn't tell of the finding, one with "sunny" does if the finding has it.
    const WordsOfText own(request), read(found);
    const Request said(answer);
    return std::ranges::any_of(own.addedBy(answer),
                               [&](const QString &word) { return read.contain(word); }) ||
           said.words().prefix(yesOrNo) ||
           (!said.words().prefix(announcing) && tellsMore(answer, request));
}

/// For the same request
bool ActionRunner::hasJustSaid(const QString &line) const {
    using enum History::Kind;
    // The newest of the three kinds decides: a question or request after the last speech means
    // that the speech belonged to something earlier.
    const auto *last = services_.history.newest({speech, question, request});
    // The spaces in front make the match fall on whole words: "set" fits a speech that ends in
    // "alarm set" but not one that ends in "reset".
    return last && last->kind == speech &&
           (' ' + last->about).endsWith(' ' + SpokenText::clean(line));
}

Task<> ActionRunner::end(SharedTurn turn) {
    const DoneActions &done = turn->done;
    BrainWords &words = turn->words;
    const bool wasToAct = done.hasFailed() || words.wish() == DeedWish::deed;
    if (wasToAct && !done.hasDeed() && !done.hasRead())
        services_.history.noteNothingDone();
    // Read before weigh runs, so that it holds only what was heard before the end began; the
    // retraction and the display below depend on that.
    const QString before = words.heard();
    QString line = co_await weigh(turn);
    // A false claim beside a real deed may be an order that was missed, so the brain gets another
    // chance to act. If it does, the turn goes on with new rounds and this end is left.
    if (turn->hasLied && done.hasDeed() && !turn->check.isAsked()) { // "The table is booked"
        const TurnResult missing = co_await turn->check.ask(words, done);
        if (!missing.actions.isEmpty()) {
            say(*turn, line);
            co_return co_await goOn(turn, missing);
        }
        line = (line + ' ' + co_await weigh(turn)).trimmed();
    }
    const QString found =
        done.hasDeed() || turn->isTold ? QString() : BrainLoop::fallbackSpeech(done.outcomes);
    const bool isMute = words.heard().isEmpty();
    // The first case that fits wins. A finding the words don't tell of replaces a line of up to
    // longestWord characters and follows a longer one. The other cases give a line to a user who
    // has heard little or nothing, from a written answer on the screen down to having no answer at
    // all.
    if (!found.isEmpty() && !tellsOf(words.heard(), found, turn->hints.said()))
        line = line.size() <= TurnSoFar::longestWord ? found : line + ' ' + found;
    else if (isMute && !turn->written.isEmpty() && !turn->check.isAsked())
        line = localized("Ecco qui.", "Here it is.");
    else if (line.isEmpty() && turn->isRefused)
        line = localized("Ok, lascio stare.", "Okay, I'll leave it.");
    else if (isMute && !turn->isTold && !done.hasDeed() &&
             (words.wish() != DeedWish::none || turn->check.isAsked()))
        line = turn->unchecked.isEmpty()
                   ? localized("Non ho fatto nulla.", "I haven't done anything.")
                   : localized("Non ho fatto nulla, posso solo dirti questo: ",
                               "I haven't done anything, I can only tell you this: ") +
                         std::exchange(turn->unchecked, {});
    else if (isMute && done.actions.isEmpty())
        line = turn->hints.ownWord.isEmpty()
                   ? localized("Non so risponderti.", "I have no answer to that.")
                   : turn->hints.ownWord;
    // Comes after the cases above because one of them may have used up the unchecked words; it
    // empties them, so that doubts doesn't repeat them.
    line = (line + ' ' + turn->doubts()).trimmed();
    if (!hasJustSaid(line)) // as a deed tells of itself
        say(*turn, line);
    if (turn->check.isAsked() && !line.isEmpty())
        turn->brain.record(localized("l'utente ha sentito solo: ", "the user has only heard: ") +
                           line);
    const bool wasTooEarly =
        !before.isEmpty() && done.isLeft() && !turn->isRefused && words.wish() == DeedWish::none;
    // A judge without an answer gives an empty optional, which doesn't equal false, so only a
    // clear no takes the words back.
    if (wasTooEarly && co_await turn->check.isTrue(words.heard(), done) == false)
        say(*turn, localized("Anzi no: questo non l'ho fatto.", "Actually, I haven't done that."));
    show((before + ' ' + line).trimmed(), turn->written);
}

TurnSoFar ActionRunner::Turn::soFar() const {
    using Deeds = TurnSoFar::Deeds;
    // The first that holds wins: a turn with one deed done and one failed counts as failed. weigh
    // compares these values with >, so their order in the enum matters too.
    return {.deeds = done.hasFailed() ? Deeds::failed
                     : done.isLeft()  ? Deeds::left
                     : done.hasDeed() ? Deeds::done
                     : done.hasRead() ? Deeds::read
                                      : Deeds::none,
            .known = hints.said() + '\n' + done.settled().join('\n'),
            .isTold = isTold,
            .alsoAsks = WordsOfText(hints.said()).alsoAsk(),
            .isUnchecked = check.isUnanswered(),
            .mayLack = check.isAsked()};
}

/// That something may be missing, and what of the brain's words may be untrue
QString ActionRunner::Turn::doubts() const {
    const bool isUnclear = // what it wanted besides, or whether that is all
        hasLied || check.isUnanswered() ||
        std::ranges::any_of(done.actions, &BrainAction::isUnknown);
    QStringList lines;
    if (isUnclear && done.hasDeed() && !DeedWish::isAskedBackOrRefused(words.heard()) &&
        check.mayLack(done))
        lines += localized("Forse non ho fatto tutto quello che hai chiesto.",
                           "I may not have done all that you asked for.");
    if (!unchecked.isEmpty())
        lines +=
            localized("Questo non l'ho potuto controllare: «%1»", "I couldn't check this: “%1”")
                .arg(unchecked);
    return lines.join(' ');
}

/// Whoever gives several orders loses none because the judge is wrong.
bool ActionRunner::Turn::mayWant(const CalledDeeds::Question &refused, const QDateTime &now) const {
    QStringList did; // an outcome also names what stands beside the thing
    // Pairs the two lists by index, so each action needs its outcome; goOn adds to both together.
    for (qsizetype i = 0; i < done.actions.size(); ++i)
        if (done.actions[i].deed && done.outcomes[i].kind == DeedOutcome::Kind::done)
            did += questionFor(*done.actions[i].deed, now);
    // Where the brain has texts by others, the question has to share a word with the request, so
    // that a call which only such a text suggests isn't put to the user.
    const bool isNamed = WordsOfText(hints.said()).shareOf(refused.text) > 0;
    return words.wish() != DeedWish::none && (isNamed || brain.foreignTexts().isEmpty()) &&
           mayLeaveOut(hints.said(), did.join('\n'));
}

Task<QString> ActionRunner::weigh(SharedTurn turn) {
    using Deeds = TurnSoFar::Deeds;
    const DoneActions &done = turn->done;
    const TurnSoFar now = turn->soFar();
    QString heard = turn->words.weigh(now);
    const QStringList held = turn->words.held();
    if (held.isEmpty())
        co_return heard;
    const Thinking thinking(services_.model, services_.turn);
    const bool isRead = done.hasRead() || now.deeds == Deeds::left; // and true unless it is denied
    // The verdict has three values. Without one, words count as true after something was read or
    // left, and otherwise stay undecided.
    const auto inDoubt = [isRead] { return isRead ? std::optional(true) : std::nullopt; };
    const auto areTrue = (co_await turn->check.isTrue(held.join(' '), done)).or_else(inDoubt);
    turn->words.judge(held, areTrue);
    turn->hasLied |= areTrue == false;
    // One false sentence makes the joint verdict false, so each is judged by itself to save the
    // true ones. Of "The table is booked" and "It closes at ten", a false booking needn't cost the
    // user the hour.
    if (areTrue == false && held.size() > 1 && now.deeds > Deeds::read)
        for (const QString &one : held) // a warning beside a lie
            turn->words.judge({one}, (co_await turn->check.isTrue(one, done)).or_else(inDoubt));
    heard = (heard + ' ' + turn->words.weigh(now)).trimmed();
    turn->unchecked = turn->words.held().join(' ');
    // Dropped only after unchecked has its copy, so that a second weigh doesn't take up the same
    // words again.
    turn->words.drop();
    co_return heard;
}

void ActionRunner::show(const QString &spoken, const QString &written) {
    // Allows 22 characters a second and 2.5 s on top: 44 characters give 2000 + 2500 = 4500 ms.
    // From 143 characters on, the cap of 9 s below holds.
    const milliseconds readingTime(1000 * characterCount(spoken) / 22 + 2500);
    if (const QString &whole = written.isEmpty() ? spoken : written; !whole.isEmpty())
        services_.model.voice().setLastAnswer(
            withoutHidden(whole)); // with its lists and paragraphs
    // A written answer has been shown since goOn, so the toast is for what was merely spoken.
    if (written.isEmpty() && !spoken.isEmpty())
        services_.model.notch().showToast({spoken, "sparkle"},
                                          std::min<milliseconds>(readingTime, 9s));
}

void ActionRunner::say(const Turn &turn, const QString &line) {
    if (!line.isEmpty())
        services_.announcer.speakAnswer(line, turn.hints.turn.value_or(0));
}

} // namespace vebo
