/*
 * Sends each request about the screen to one coroutine and lets the next request end it. New work
 * starts after stopQuietly(), which stops the old task and empties the tools that all kinds of
 * work share. What acts in other programs goes through startHand(), which also adds a history
 * entry to take it back. A question from such work waits in asked_ with its goal, and takeAnswer()
 * turns a fitting reply into the same work with a longer history. The talk chord runs from
 * holdBegan() over holdEnded() to heldUtterance() or forgetHold(), and pendingStroke_ carries the
 * circled place between them.
 */
#include "screen/guide/screen_guide.h"

#include "base/one_of.h"
#include "base/text.h"
#include "language/clause.h"
#include "language/screen_request.h"
#include "language/spoken_text.h"
#include "language/vocabulary/request_kinds.h"
#include "language/vocabulary/small_words.h"
#include "language/words.h"
#include "model/buddy/buddy_controller.h"
#include "model/notch/notch.h"
#include "model/skill_io.h"
#include "model/state/voice_state.h"
#include "screen/guide/hand_session.h"

namespace vebo {

ScreenGuide::ScreenGuide(SkillIO &io, Perception &eyes, BuddyController &buddy, Brain &brain)
    : tools_{io.clock(), io, eyes, buddy, brain} {
    // The tools get an address inside this object, and the matters capture `this`, so the guide
    // has to stay where it was constructed.
    tools_.walkthrough = &steps_;
}

void ScreenGuide::showMe(const QString &request, const QString &own) {
    // Copied first, since stopQuietly() clears both this stroke and the one that the buddy shows.
    const QList<QPointF> stroke = pendingStroke_;
    stopQuietly();
    lastGoal_ = Goal::ofBrain(request, own);
    tools_.buddy.model().setStroke(stroke); // it stays in sight until the answer comes
    work_.start(showMe_.answer(request, stroke));
}

void ScreenGuide::walkthrough(const QString &goal, const QString &own) {
    stopQuietly();
    lastGoal_ = Goal::ofBrain(goal, own);
    walkthrough_.start(goal);
}

void ScreenGuide::operate(const std::optional<QString> &goal, const QStringList &pasted) {
    Goal next = goal ? Goal(*goal, pasted) : lastGoal_;
    // work() takes an empty history for new work, so earlier permissions are dropped even when the
    // goal is the last one again.
    next.history = {};
    work(next);
}

void ScreenGuide::work(const Goal &goal) {
    if (goal.text.isEmpty())
        return tools_.voice.say(localized("Dimmi cosa devo fare.", "Tell me what to do."));
    lastGoal_ = goal;
    // Both are copied before stopQuietly() resets them.
    const auto given = tools_.permissions;
    const auto steps = tools_.steps;
    stopQuietly();
    // Only an answered question leads here with a history. Its permissions still hold, and with
    // the old steps kept, startHand() adds no second history entry: one undo covers the work
    // before and after the question.
    if (goal.history.size() > 0) { // the same work goes on
        tools_.permissions = given;
        tools_.steps = steps;
    }
    startHand(
        workFor(lastGoal_, tools_, drawMe_, std::bind_front(&ScreenGuide::ask, this), traceFolder));
}

void ScreenGuide::ask(const QString &question, const Goal &goal) {
    tools_.io.model().notch().showToast({question, "questionmark.bubble.fill"}, 5s);
    // The toast goes after five seconds, but the answer may come for three minutes. Both
    // goalQuestion_ and lateAnswer_ lead to takeAnswer(), and the first to succeed empties asked_.
    asked_ = {question, goal, tools_.clock.uptime() + 3min, tools_.io.model().voice().lastAnswer()};
    goalQuestion_.ask(SpokenText::clean(question), [this](const UserWords &words) {
        return takeAnswer(words) ? OpenMatter::Reception::answered : OpenMatter::Reception::notMine;
    });
}

/// A few words that ask for nothing: "six", and neither "and in Paris" nor "print it".
static bool onlyAnswers(const Request &said) {
    constexpr int most = 4;
    const QList<Clause> parts = Clause::of(said.text());
    // Five words are too many, whatever they say. A longer answer counts only if the words are
    // marked as meant for this question.
    return said.words().count() <= most && !said.words().prefix(V::joints) &&
           !said.text().endsWith('?') && std::ranges::none_of(parts, [](const Clause &part) {
               return part.asks || part.orders();
           });
}

bool ScreenGuide::takeAnswer(const UserWords &words) {
    const bool isOver = asked_ && (tools_.clock.uptime() > asked_->until ||
                                   lastGoal_.text != asked_->goal.text); // there is other work
    // With asked_ empty the function returns false below, so a cancelling word ends the question
    // and is still free for others.
    if (isOver || isOneOf<intent::Cancel, intent::CancelAll, intent::Dismiss>(words.intent))
        asked_.reset();
    const QString told = tools_.io.model().voice().lastAnswer();
    // If a brain has since said "It's sunny.", a bare "six" can still answer the older question.
    // If it has asked "Which city?", "six" may be meant for that, and counts here only if the
    // words are for this.
    const bool mayBeLate = asked_ && (told == asked_->lastAnswer || !told.endsWith('?'));
    // What Vebo can do by itself is a request of its own, and so is another question.
    const auto *request = std::get_if<intent::Ask>(&words.intent);
    const Request said(words.text);
    const bool isAnswer = request ? !request->agent && !said.words().prefix(V::questionStarts) &&
                                        (words.areForThis() || (mayBeLate && onlyAnswers(said)))
                                  : words.areForThis() && words.isBareAnswer();
    if (!asked_ || !isAnswer)
        return false;
    const QString question = asked_->question;
    // Emptied before work() runs, so the same question can't be answered twice and the new work
    // finds the place free for its next question. The question's text was copied above because it
    // goes with asked_.
    Goal next = std::exchange(asked_, std::nullopt)->goal;
    next.add(question, words.text);
    work(next);
    return true;
}

void ScreenGuide::draw(const QString &subject) {
    stopQuietly();
    // Set before startHand(), which names the history entry after it. The new text also ends a
    // question that still waits in asked_.
    lastGoal_ = localized("disegna ", "draw ") + subject;
    startHand(drawMe_.draw(subject));
}

bool ScreenGuide::handleDrawingFeedback(const QString &text, const Intent &intent) {
    // Asked before anything is stopped, so words that aren't about the drawing leave the running
    // work alone.
    const auto request = drawMe_.feedback(text, intent);
    if (!request)
        return false;
    stopQuietly();
    startHand(drawMe_.refine(*request));
    return true;
}

void ScreenGuide::onboardingDemo() {
    stopQuietly();
    work_.start(showMe_.showOff());
}

void ScreenGuide::startHand(Task<> work) {
    isHand_ = true;
    if (!tools_.steps) {
        // The history entry shares these steps, so it can still read them after stopQuietly() has
        // let go of tools_.steps.
        const auto steps = tools_.steps = std::make_shared<StepsThere>();
        tools_.io.history().add({History::Kind::deed, lastGoal_.said.simplified(),
                                 [=, this] { return ready(takeBack(steps)); }});
    }
    work_.start(std::move(work));
}

Result<> ScreenGuide::takeBack(const std::shared_ptr<StepsThere> &steps) {
    // The same pointer means that this entry's work is the one running. An entry of older work
    // stops nothing.
    if (isHandAtWork() && steps == tools_.steps) {
        stopQuietly();
        tools_.buddy.vanish(0s);
    }
    // With no program touched there is nothing left to undo, which is a success. Otherwise the
    // failure carries the text that tells the user how to undo it.
    return steps->programs.isEmpty() ? Result<>()
                                     : failure(Error::Code::refused, steps->howToUndo());
}

// The tasks stop before the tools they use are emptied. lastGoal_ and asked_ stay, so a goal can
// be taken up again and a late answer still finds its question.
void ScreenGuide::stopQuietly() {
    isHand_ = false;
    work_.stop();
    walkthrough_.stop();
    tools_.permissions = {};
    tools_.steps.reset();
    tools_.question.forget();
    pendingStroke_.clear();
    tools_.buddy.model().setCapturingStroke(false);
    tools_.buddy.model().setStroke({});
    tools_.buddy.clearMarks(0s);
}

void ScreenGuide::stop() {
    awaitsHeldWords_ = false;
    // Read before stopQuietly(), after which nothing is busy.
    const bool wasBusy = isBusy();
    stopQuietly();
    if (wasBusy)
        tools_.voice.say(localized("Ok, mi fermo.", "Okay, stopping."));
    tools_.buddy.vanish(0s);
}

bool ScreenGuide::isHeld() const {
    return tools_.buddy.model().capturingStroke();
}

void ScreenGuide::holdBegan() {
    awaitsHeldWords_ = true;
    if (!isWalking() && !isHandAtWork() && !isWaiting()) // the words may be meant for those
        stopQuietly();
    tools_.buddy.appear(BuddyModel::Phase::listening);
    // Has to follow stopQuietly(), which switches capturing off.
    tools_.buddy.model().setStroke({});
    tools_.buddy.model().setCapturingStroke(true);
}

void ScreenGuide::holdEnded() {
    if (!isHeld())
        return;
    tools_.buddy.model().setCapturingStroke(false);
    // Kept until showMe() hands it on or something clears it. awaitsHeldWords_ stays set, since
    // the words come after the chord is released.
    pendingStroke_ = tools_.buddy.model().stroke();
    tools_.buddy.appear();
    tools_.buddy.vanish(10s); // should the words never come
}

bool ScreenGuide::holdCancelled() {
    if (isHeld()) {
        tools_.buddy.model().setCapturingStroke(false);
        tools_.buddy.vanish(0s);
    }
    return std::exchange(awaitsHeldWords_, false);
}

void ScreenGuide::forgetHold() {
    awaitsHeldWords_ = false;
    pendingStroke_.clear();
}

bool ScreenGuide::heldUtterance(const QString &text, const Intent &intent) {
    awaitsHeldWords_ = false;
    const bool isForOthers = isOneOf<intent::Approve, intent::Deny, intent::Confirm, intent::Cancel,
                                     intent::CancelAll, intent::Dismiss, intent::Draw>(intent);
    if (const auto *guided = std::get_if<intent::Walkthrough>(&intent)) {
        walkthrough(guided->task);
    } else if (const auto *task = std::get_if<intent::AgentTask>(&intent)) {
        // A single point is no circle: without words it falls through to the last branch.
        operate(task->task);
    } else if (text.isEmpty() && pendingStroke_.size() > 1) {
        showMe(localized("Cos'è questo?", "What's this?"));
    } else if (!text.isEmpty() && !isForOthers) {
        ScreenRequest::kind(text) == ScreenRequest::Kind::show ? showMe(text) : operate(text);
    } else {
        // Otherwise the stroke would go along with the next showMe(), which has nothing to do with
        // it.
        pendingStroke_.clear();
        tools_.buddy.vanish(0s);
        return false;
    }
    return true;
}

bool ScreenGuide::handleFollowUp(const QString &text) {
    // Without a running walkthrough no word is taken, so the same words can mean something else
    // elsewhere.
    const auto word = isWalking() ? ScreenRequest::followUp(text) : std::nullopt;
    if (!word)
        return false;
    switch (*word) {
    case ScreenRequest::FollowUp::advance:
        walkthrough_.advance();
        break;
    case ScreenRequest::FollowUp::repeat:
        walkthrough_.repeat();
        break;
    case ScreenRequest::FollowUp::stop:
        stop();
        break;
    }
    return true;
}

} // namespace vebo
