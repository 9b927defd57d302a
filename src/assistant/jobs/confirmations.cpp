/*
 * Holds one deed back until the user's answer decides on it. A request stores the question with
 * its action, and answer() either runs the action, runs the alternative, asks again or leaves the
 * words to others. A question that is left keeps its action, so that hearLate() can put it once
 * more; end() drops everything. A new request replaces the one before it.
 */
#include "assistant/jobs/confirmations.h"

#include "base/one_of.h"
#include "base/text.h"
#include "model/notch/notch.h"
#include "model/skill_io.h"

namespace vebo {

/// Keeps what the action has captured until it has ended.
static Task<> run(std::function<Task<>()> action) {
    co_await action();
}

void Confirmations::request(const QString &question, std::function<Task<>()> action) {
    question_ = question;
    action_ = std::move(action);
    otherwise_ = nullptr;
    isYesEnough_ = false;
    leftAt_.reset();
    io_.model().notch().showToast({question, "exclamationmark.shield.fill"}, 6s);
    ask(question);
}

void Confirmations::requestYes(const QString &question, std::function<Task<>()> action,
                               std::function<Task<>()> otherwise) {
    request(question, std::move(action));
    // Set after request(), which clears both for the stricter kind of question.
    otherwise_ = std::move(otherwise);
    isYesEnough_ = true;
}

void Confirmations::end() {
    Question::end();
    action_ = nullptr;
    otherwise_ = nullptr;
    leftAt_.reset();
}

OpenMatter::Reception Confirmations::answer(const UserWords &words) {
    if (isYesEnough_ && saysMoreThanYes(words)) {
        ask(askingForYes());
        return Reception::askedBack;
    }
    const bool isYes = isOneOf<intent::Approve>(words.answer);
    const bool isConfirmed = isOneOf<intent::Confirm>(words.answer) || (isYes && isYesEnough_);
    if (!isConfirmed && !isYes && !isOneOf<intent::Deny>(words.answer))
        return Reception::notMine;
    if (!words.areForThis() && (isYes || isConfirmed)) {
        ask(question_); // so that the user hears what it would have been for
        return Reception::askedBack;
    }
    if (!isConfirmed && isYes) {
        ask(localized("Per procedere di' «confermo».", "To go ahead, say “confirm”."));
        return Reception::askedBack;
    }
    if (!words.mayDecide())
        return askToType();
    // The action is taken out before it runs, so a second “confirm” can't run it again, and it may
    // itself make a new request.
    auto action = std::exchange(action_, nullptr);
    if (!isConfirmed)
        action = std::exchange(otherwise_, nullptr);
    if (action)
        running_.start(run(std::move(action)));
    else
        io_.speak(localized("Ok, lascio stare.", "Okay, I'll leave it."), SpeechKind::answer);
    return Reception::answered;
}

// Calls the base's end(), not the one above, which would drop the action that a late yes still
// needs.
void Confirmations::leave() {
    Question::end();
    leftAt_ = io_.clock().uptime();
}

// A late yes never runs the deed; it only brings the question back, up to and including 60 seconds
// after it was left. A late no ends the matter but returns false, so the words remain free for
// something else.
bool Confirmations::hearLate(const Intent &answer) {
    if (leftAt_ && isOneOf<intent::Deny>(answer))
        end(); // a later yes is for something else
    const bool isYes =
        isOneOf<intent::Approve>(answer) || (isYesEnough_ && isOneOf<intent::Confirm>(answer));
    if (!isYes || !leftAt_ || io_.clock().uptime() - *leftAt_ > 1min)
        return false;
    leftAt_.reset();
    ask(question_);
    return true;
}

void Confirmations::tellThatNothingWaits() {
    // Must be read before end() clears it. An action still held by a question that wasn't left
    // means that its time ran out.
    const bool isLate = action_ && !leftAt_;
    end();
    io_.speak(isLate ? localized("È passato troppo tempo: chiedimelo di nuovo.",
                                 "That was a while ago: ask me again.")
                     : localized("Non c'è niente da confermare.", "There's nothing to confirm."),
              SpeechKind::answer);
}

} // namespace vebo
