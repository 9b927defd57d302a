/*
 * Puts a question to the user and holds the asking task until an answer, an end or a long silence
 * completes it. The task owns the Completion and the object keeps only a weak pointer, so the
 * question closes by itself when the task goes away. take sorts the user's words and either
 * repeats the question or completes the wait through answer.
 */
#include "screen/guide/guide_question.h"

#include "language/agreement.h"
#include "language/leaning_words.h"
#include "language/words.h"
#include "model/questions/question.h"
#include "screen/guide/guide_voice.h"

namespace vebo {

Task<std::optional<GuideQuestion::Grant>> GuideQuestion::ask(QString question, Yes yes) {
    ++askedCount_;
    wasLeft_ = false;
    const auto answer = std::make_shared<Answer>();
    awaited_ = answer;
    const TaskSlot silence(endAfterSilence(*answer));
    voice_.notice({question, "exclamationmark.shield.fill"});
    question_ = question;
    yes_ = yes;
    voice_.ask(question, *this);
    const auto grant = co_await *answer;
    voice_.takeBack(question);
    co_return grant;
}

Task<> GuideQuestion::endAfterSilence(Answer answer) {
    co_await clock_.pause(30s);
    while (voice_.isUserTyping())
        co_await clock_.pause(1s);
    // An empty grant means silence or an end, unlike notNow, which is a refusal.
    // GuideTools::allowed remembers the refusal but not the silence.
    answer.complete({});
}

void GuideQuestion::answer(std::optional<Grant> grant) {
    if (const auto answer = awaited_.lock())
        answer->complete(grant);
}

void GuideQuestion::end() {
    // Has to be read first, as completing the answer closes the question.
    wasLeft_ = isOpen();
    answer({});
}

bool GuideQuestion::isOpen() const {
    const auto answer = awaited_.lock();
    return answer && !answer->isComplete();
}

OpenMatter::Reception GuideQuestion::take(const UserWords &words) {
    const Request said(words.text);
    const bool isAlways = Agreement::agreesForGood(said.words());
    if (yes_ != Yes::confirm && !isAlways && saysMoreThanYes(words)) {
        voice_.ask(askingForYes(), *this);
        return Reception::askedBack;
    }
    if (!words.areForThis() && !words.isBareAnswer() && !isAlways)
        return Reception::notMine;
    // Where a confirmation is required, a plain yes or an “always” just brings the question again.
    const bool isTooQuick =
        yes_ == Yes::confirm && (isAlways || isOneOf<intent::Approve>(words.answer));
    if (!words.areForThis() || isTooQuick || asksOnceMore(said.words())) {
        voice_.ask(question_, *this);
        return Reception::askedBack;
    }
    const bool agrees = isAlways || isOneOf<intent::Approve, intent::Confirm>(words.answer);
    // Words that may not decide can't grant anything; an agreement or a bare answer is referred to
    // typing.
    if (!words.mayDecide() && (agrees || words.isBareAnswer())) {
        voice_.askToType(*this);
        return Reception::askedBack;
    }
    if (isAlways)
        answer(Grant::always);
    else if (agrees)
        answer(Grant::once);
    else if (isOneOf<intent::Deny, intent::Cancel, intent::CancelAll>(words.answer))
        answer(Grant::notNow);
    else
        return Reception::notMine;
    return Reception::answered;
}

} // namespace vebo
