/*
 * Holds deeds back until the user has answered. add() gathers them with their questions, ask()
 * puts the questions as one, and the answer leads to doAll() for a yes or doOthers() for a no.
 * doOthers() may open a second round through ask().
 */
#include "assistant/turns/waiting_deeds.h"

#include "assistant/services.h"
#include "assistant/turns/deed_question.h"
#include "assistant/turns/telling.h"
#include "base/text.h"
#include "language/own_words.h"

namespace vebo {

bool WaitingDeeds::isWaiting(const DeedOrder &order) const {
    return request_ == order.hints.turn && (!isAsked_ || services_.confirmations.isOpen());
}

DeedOutcome WaitingDeeds::add(const Deed &deed, const QString &question, const DeedOrder &order) {
    // A new round begins once the last question is closed or a later request comes. lastRequest_
    // takes the current turn, so requests up to that one still join this round.
    const bool isOver = isAsked_ && !services_.confirmations.isOpen();
    if (isOver || order.hints.turn > lastRequest_) {
        lastRequest_ = services_.turn.turn;
        questions_.clear();
        deeds_.clear();
        doubtful_.clear();
    }
    request_ = order.hints.turn;
    order_ = order;
    if (!deeds_.contains(deed))
        deeds_.append(deed);
    if (question.isEmpty())
        return {.text = "not done yet: it follows once the user has said yes",
                .kind = DeedOutcome::Kind::askedBack};
    doubtful_.append(deed);
    // A question that is already there leaves isAsked_ alone, so the user doesn't hear it twice.
    if (!questions_.contains(question)) {
        questions_.append(question);
        isAsked_ = false;
    }
    return {.text = "not done yet, the user was asked: " + question,
            .kind = DeedOutcome::Kind::askedBack};
}

void WaitingDeeds::ask() {
    // Further calls do nothing until a new question resets the flag. Both callbacks keep this
    // object, which must outlive the open question.
    if (!std::exchange(isAsked_, true))
        services_.confirmations.requestYes(
            questions_.join(' '), [this] { return doAll(std::exchange(deeds_, {})); },
            [this] { return doOthers(); });
}

/// What a brain would have told the user, Vebo tells now.
Task<> WaitingDeeds::doAll(QList<Deed> deeds) {
    // A copy, since add() may replace order_ while a deed is awaited.
    DeedOrder order = order_;
    order.isLate = true;
    order.announce = Announce::yes;
    for (const Deed &deed : std::as_const(deeds))
        co_await performer_.perform(deed, order);
}

Task<> WaitingDeeds::doOthers() {
    services_.io.speak(localized("Ok, lascio stare.", "Okay, I'll leave it."), SpeechKind::answer);
    QString refused;
    for (const Deed &deed : std::as_const(doubtful_))
        refused += tellingOf(deed).name + ' ';
    QList<Deed> wanted, unclear;
    QStringList questions;
    // The list is emptied before anything is awaited, so no deed of this round can run again.
    for (const Deed &deed : std::exchange(deeds_, {})) {
        if (doubtful_.contains(deed))
            continue;
        const QString question = questionFor(deed, services_.clock.now());
        const Telling telling = tellingOf(deed);
        const bool mayBelongToIt =
            !question.isEmpty() &&
            ((telling.aim != Aim::note && effectOf(deed) > Effect::reversible) ||
             OwnWords(refused).name(telling.name));
        (mayBelongToIt ? unclear : wanted) += deed;
        if (mayBelongToIt)
            questions += question;
    }
    co_await doAll(std::move(wanted));
    if (unclear.isEmpty())
        co_return;
    // All that is unclear is now doubtful too: a second no finds nothing left to do and ends it.
    // Without the reset of isAsked_, ask() would return at once.
    questions_ = questions;
    deeds_ = doubtful_ = unclear;
    isAsked_ = false;
    ask();
}

} // namespace vebo
