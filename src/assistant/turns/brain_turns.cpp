/*
 * Queues the user's requests and answers them one after another. think decides how a new text
 * stands to the open ones: it may take back, correct, repeat or overtake the last, or simply join
 * turns_. answerAll works that queue off from the front in answering_, and run picks who answers:
 * the screen, the local brain for easy things, the online one, and the local one again when that
 * fails. Without a brain, the router may take coding requests and doWithout has the last word.
 * Answers with their actions go on to ActionRunner through finish.
 */
#include "assistant/turns/brain_turns.h"

#include <QScopeGuard>

#include "assistant/brains/brains.h"
#include "assistant/jobs/agent_router.h"
#include "assistant/turns/action_runner.h"
#include "assistant/turns/brain_context.h"
#include "assistant/turns/brain_words.h"
#include "assistant/turns/user_wish.h"
#include "assistant/voice/announcer.h"
#include "assistant/voice/thinking.h"
#include "assistant/voice/turn_state.h"
#include "base/fenced_text.h"
#include "base/one_of.h"
#include "base/purpose.h"
#include "base/text.h"
#include "brains/lane_picker.h"
#include "language/agent_names.h"
#include "language/agreement.h"
#include "language/clause.h"
#include "language/coding_signal.h"
#include "language/intent_parser.h"
#include "language/second_thought.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/conversation.h"
#include "language/web_address.h"
#include "language/words.h"
#include "model/app_model.h"
#include "model/history.h"
#include "model/state/brains_state.h"
#include "model/state/voice_state.h"

namespace vebo {

/// A question that was copied whole may as well have been typed. It only allows nothing.
static QString withPastedFenced(const QString &text, const QStringList &pasted) {
    constexpr qsizetype longestQuestion = 200;
    // A paste that makes up the whole text is fenced as one block if it has a line break or more
    // than 200 characters; a shorter line goes to withFenced like typed text. Only the paste is
    // trimmed for the comparison.
    const bool isAll = pasted.size() == 1 && pasted[0].trimmed() == text;
    const bool isQuestion = text.size() <= longestQuestion && !text.contains('\n');
    return isAll && !isQuestion ? fenced(text) : withFenced(text, pasted);
}

/// Whoever corrects something must not think that it is done.
static QString unanswered(const QString &text, const QString &why) {
    return SecondThought::correctsLast(text)
               ? localized("Non ho capito «%1». ", "I haven't understood “%1”. ").arg(text) + why
               : why;
}

BrainTurns::BrainTurns(Clock &clock, AppModel &model, TurnState &turn, History &history,
                       Announcer &announcer, Brains &brains, ActionRunner &actions,
                       BrainContext &context, AgentRouter &router)
    : clock_(clock)
    , model_(model)
    , state_(turn)
    , history_(history)
    , announcer_(announcer)
    , brains_(brains)
    , actions_(actions)
    , context_(context)
    , router_(router) {
    // The callback holds this, so it is good only while this object lives. The turn number is read
    // when the answer comes, not now.
    announcer.closingQuestion().onAnswer = [this](const QString &text) {
        think(text, {.utterance = text, .turn = state_.turn});
    };
}

void BrainTurns::stop() {
    // Has to come before the queue is cleared: answerAll pops the front after each wait and must
    // not find the queue empty.
    answering_.stop();
    turns_.clear();
    briefing_.stop();
    others_.stop();
    router_.stop();
    actions_.stop();
}

void BrainTurns::work(Task<> task) {
    others_.start(whileThinking(std::move(task)));
}

/// "And the Tiber?", after "how long is the Po"
static bool goesOn(const QString &text) {
    constexpr V::Phrase further[] = {"and", "e", "what about", "how about", "riprova", "try again"};
    return Request(text).words().prefix(further) > 0;
}

/// "Never mind, how far away is the moon?"
static bool dropsLast(const QString &text) {
    const QList<QStringView> parts = Clause::cut(text);
    // A bare "never mind" has one part and doesn't count here; something new has to follow it.
    return parts.size() > 1 &&
           isOneOf<intent::Cancel, intent::Dismiss>(IntentParser::parse(parts.first().toString()));
}

void BrainTurns::dropLast() {
    // A sole turn is the one being answered, so its task is stopped. With more in the queue the
    // front goes on and only the last, still waiting, is taken out.
    if (turns_.size() == 1)
        answering_.stop();
    turns_.pop_back();
    announcer_.speak(localized("Ok, lascio stare.", "Okay, I'll leave it."), SpeechKind::answer);
}

void BrainTurns::think(QString text, RouteHints hints) {
    const bool hasActed = isActing_ && !history_.isNewest(History::Kind::question);
    // A sole request that has already acted is closed and can't be taken back here. With more in
    // the queue the last one has yet to begin, so it stays open whatever the front has done.
    const bool isLastOpen = !turns_.empty() && !(hasActed && turns_.size() == 1);
    const bool isTakenBack = // "no, don't", "wait"
        Agreement::refuses(Request(text).words()) || Request(text).words().isOneOf(V::holdOn);
    if (isLastOpen && isTakenBack)
        return dropLast();
    // Looked up before the new text is added to the history below, or it would find that text
    // itself.
    const auto *before =
        history_.newest({History::Kind::request, History::Kind::question}, History::aWhile);
    const bool isUnheard = before && history_.last(History::Kind::speech) < before->number;
    if (isUnheard && !turns_.empty() && turns_.back().hints.utterance == hints.utterance)
        return; // said again because it takes long
    const bool hasAsked = before && before->kind == History::Kind::question &&
                          DeedWish::of(before->about) == DeedWish::none;
    const QString asked = hasAsked ? before->about : QString();
    if (goesOn(text))
        hints.follows = asked;
    // Pasted text belongs to the turn it came with; hints without a turn number, or with an older
    // one, get none of it.
    if (hints.turn == state_.turn)
        hints.pasted = state_.pasted;
    if (hints.ownWord.isEmpty()) // a thank-you asks nothing
        history_.add({History::Kind::question, hints.ownOf(text)});
    const bool isNewest = // but for a thank-you itself
        before && (before->kind == History::Kind::question || !hints.ownWord.isEmpty());
    // takeOffer is called whatever isNewest says, but its offer counts only if nothing else was
    // asked since, so that a late "yes" doesn't agree to an old one.
    if (const QString offer = announcer_.closingQuestion().takeOffer();
        !offer.isEmpty() && isNewest) {
        hints.completes = said_;
        hints.follows = asked; // 1789, in a quiz
        hints.offer = offer;
        if (const Request answer(text);
            Agreement::mayAllow(answer.words()) || Agreement::mayAllow(answer.wish())) // "dai sì"
            hints.agreedTo = offer;
    }
    // Small talk takes the place of a last request that wanted no deed, once something has been
    // said since; a request for a deed is never pushed out this way.
    const bool isOvertaken = !turns_.empty() && !isUnheard && wishIn(hints) <= DeedWish::talk &&
                             wishIn(turns_.back().hints) == DeedWish::none;
    if (isLastOpen && SecondThought::correctsLast(text)) {
        hints.completes = turns_.back().hints.said();
        hints.pasted += turns_.back().hints.pasted;
        text = turns_.back().text + '\n' + text;
        if (turns_.size() == 1)
            answering_.stop();
        turns_.pop_back();
    } else if (isOvertaken || (isLastOpen && dropsLast(text))) {
        turns_.pop_back();
    }
    turns_.push_back({withPastedFenced(text, hints.pasted), hints, Purpose::now()});
    // Starts only if the queue was empty before; otherwise the answerAll under way comes to this
    // turn by itself.
    if (turns_.size() == 1)
        answering_.start(answerAll());
}

Task<> BrainTurns::answerAll() {
    // The front stays in the queue while it is answered and goes only afterwards. think and
    // dropLast rely on this: a size of one means that the last request is the one under way.
    for (; !turns_.empty(); turns_.pop_front()) {
        Purpose::change(turns_.front().request);
        said_ = turns_.front().hints.said();
        co_await run(turns_.front().text, turns_.front().hints);
    }
}

Task<> BrainTurns::whileThinking(Task<> task) {
    // The guard brings the count down also when the task is dropped halfway, so no work is counted
    // that has ended.
    const QScopeGuard end([this] { --working_; });
    ++working_;
    const Thinking thinking(model_, state_);
    co_await task;
}

Task<> BrainTurns::whenAnswered(Task<> task) {
    while (isAnswering())
        co_await clock_.pause(500ms);
    co_await whileThinking(std::move(task));
}

Task<> BrainTurns::run(QString text, RouteHints hints) {
    isActing_ = false;
    model_.voice().setIsAnswering(true);
    const QScopeGuard end([this] { model_.voice().setIsAnswering(false); });
    const bool isForAgent = hints.agent || hints.project;
    // takeForScreen comes last because a yes from it ends the turn; requests for an agent, with a
    // word of their own or with pasted text don't get that far.
    if (!isForAgent && hints.ownWord.isEmpty() && hints.pasted.isEmpty() &&
        co_await takeForScreen(text))
        co_return;
    if (!brains_.upper.isAvailable())
        co_await localTurn(text, hints);
    else if (!co_await tryEasyTurn(text, hints))
        co_await onlineTurn(text, hints);
}

Task<bool> BrainTurns::tryEasyTurn(QString text, RouteHints hints) {
    if (!brains_.local.isReady())
        co_return false;
    model_.brains().setActiveBrain(MascotBrain::local);
    if (!LanePicker::mightBeEasy(text))
        co_return false;
    // No listener is passed, so nothing is heard before the whole answer is there. Without a
    // result the request can still go online, and the user has heard no false start.
    const auto result = co_await brains_.local.easyTurn(text, context_.situation(hints));
    if (!result)
        co_return false;
    BrainWords words(wishIn(hints));
    words.end(result->text);
    co_await finish(*result, words, brains_.local, hints);
    co_return true;
}

Task<> BrainTurns::onlineTurn(QString text, RouteHints hints) {
    const bool isCoding = hints.project || CodingSignal::isCoding(text);
    const int request = hints.turn.value_or(0);
    BrainWords words(wishIn(hints));
    std::optional<TurnResult> result;
    {
        Thinking thinking(model_, state_);
        // Said only if no sentence has come within 1.5 s, and not over a user who is being
        // listened to. The first sentence cancels it, and so does the end of this block.
        DelayedCall filler = clock_.after(1500ms, [this] {
            if (!model_.voice().isListening())
                announcer_.speak(localized("Ci penso…", "Let me think…"), SpeechKind::routing);
        });
        const auto listener = words.listener([&](const QString &sentence) {
            filler.reset();
            thinking.end();
            say(sentence, request);
        });
        result = co_await brains_.upper.turn(text, brains_.projects(), context_.situation(hints),
                                             LanePicker::lane(text, isCoding), listener);
        if (result)
            words.end(result->text);
    }
    // Only no result at all leads to another brain. An answer that broke off may have been heard
    // in part, so it isn't begun again elsewhere.
    if (!result)
        co_return co_await fallBack(text, hints);
    // An online answer ends the outage, so fallBack will announce the next one again.
    isOutageKnown_ = false;
    if (result->end == AnswerEnd::brokenOff)
        sayBrokenOff(text, request);
    else
        co_await finish(*result, words, brains_.upper, hints);
}

Task<> BrainTurns::fallBack(QString text, RouteHints hints) {
    if (co_await hasLocalBrain()) {
        if (!std::exchange(isOutageKnown_, true))
            announcer_.speak(localized("Nessun modello online risponde: uso quello locale.",
                                       "No online model is answering: using the local one."),
                             SpeechKind::routing);
        co_return co_await localTurn(text, hints);
    }
    if (!co_await router_.takeCoding(hints))
        doWithout(text, hints, brains_.whyNoOnlineAnswer());
}

Task<bool> BrainTurns::hasLocalBrain() {
    if (!brains_.local.isReady()) { // the user may have got one by now
        const Thinking thinking(model_, state_);
        co_await brains_.checkLocal();
    }
    co_return brains_.local.isReady();
}

Task<> BrainTurns::localTurn(QString text, RouteHints hints) {
    if (!co_await hasLocalBrain()) {
        if (!co_await router_.takeCoding(hints))
            doWithout(text, hints, brains_.whyNoLocalAnswer());
        co_return;
    }
    model_.brains().setActiveBrain(MascotBrain::local);
    const int request = hints.turn.value_or(0);
    BrainWords words(wishIn(hints));
    std::optional<TurnResult> result;
    {
        Thinking thinking(model_, state_);
        const auto listener = words.listener([&](const QString &sentence) {
            thinking.end();
            say(sentence, request);
        });
        result = co_await brains_.local.turn(text, brains_.projects(), context_.situation(hints),
                                             listener);
        if (result)
            words.end(result->text);
        else // the server, or its model, may be gone
            co_await brains_.checkLocal();
    }
    if (result && result->end == AnswerEnd::brokenOff) {
        sayBrokenOff(text, request);
    } else if (result) {
        // An answer of actions alone never calls say, which otherwise marks the first token, so it
        // is marked here.
        if (result->text.isEmpty() && !result->actions.isEmpty())
            markFirstToken();
        co_await finish(*result, words, brains_.local, hints);
    } else if (!co_await router_.takeCoding(hints)) {
        doWithout(text, hints, brains_.whyNoLocalAnswer());
    }
}

void BrainTurns::doWithout(const QString &text, const RouteHints &hints, const QString &why) {
    if (!hints.ownWord.isEmpty())
        return announcer_.speak(hints.ownWord, SpeechKind::answer);
    if (hints.pasted.isEmpty() && doLikely(text))
        return;
    if (wishIn(hints) == DeedWish::deed)
        history_.noteNothingDone();
    brains_.noteUnanswered(text);
    // With state_.turn at 5, a reason that belongs to turn 4 is only written, so as not to be
    // spoken into the newer request.
    if (hints.turn.value_or(state_.turn) != state_.turn) // the user has gone on to other things
        return announcer_.write(why);
    announcer_.speak(unanswered(text, why), SpeechKind::answer, [=, this] {
        // why is captured as a copy, since the callback may run after this method has returned.
        // The advice is written once, and the flag isn't used up when why already was that advice.
        const QString advice = brains_.whyNoLocalAnswer();
        if (why != advice && !std::exchange(hasAdvised_, true))
            announcer_.write(advice);
    });
}

Task<> BrainTurns::finish(TurnResult result, BrainWords words, ToolBrain &brain, RouteHints hints) {
    isActing_ = true;
    co_await actions_.finish(result, words, brain, hints);
    // ActionRunner worked on a copy, so this looks at the brain's first answer. Where actions were
    // lost, its last check is told of that, and no "go on" is offered.
    if (result.end != AnswerEnd::tooLong || result.hasLostActions)
        co_return;
    state_.isInTalk = true;
    announcer_.speakAnswer(
        localized("C'è dell'altro: di' «continua».", "There's more: say “go on”."),
        hints.turn.value_or(0));
}

/// What was heard of the answer may have announced an action.
void BrainTurns::sayBrokenOff(const QString &text, int request) {
    announcer_.speakAnswer(LanePicker::mightBeEasy(text)
                               ? localized("La risposta si è interrotta, e non ho fatto nulla.",
                                           "The answer broke off, and I haven't done anything.")
                               : localized("La risposta si è interrotta.", "The answer broke off."),
                           request);
}

void BrainTurns::say(const QString &sentence, int request) {
    markFirstToken();
    state_.isInTalk = true; // until there is more in the answer than words
    announcer_.speakAnswer(sentence, request);
}

void BrainTurns::markFirstToken() {
    state_.timeline.mark(TurnTimeline::Mark::firstToken, clock_.uptime());
}

} // namespace vebo
