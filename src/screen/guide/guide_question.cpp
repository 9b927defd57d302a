#include "screen/guide/guide_question.h"

#include "screen/guide/guide_voice.h"

namespace vebo {

GuideQuestion::GuideQuestion(GuideVoice &voice, Clock &clock)
    : voice_(voice)
    , clock_(clock) {}

Task<std::optional<GuideQuestion::Grant>> GuideQuestion::ask(QString question) {
    ++askedCount_;
    if (onAsk)
        onAsk();
    const auto answer = std::make_shared<Answer>();
    awaited_ = answer;
    const TaskSlot silence(endAfterSilence(*answer));
    voice_.notice({question, "exclamationmark.shield.fill"});
    voice_.say(question);
    const auto grant = co_await *answer;
    voice_.takeBack(question);
    co_return grant;
}

Task<> GuideQuestion::endAfterSilence(Answer answer) {
    co_await clock_.pause(30s);
    while (voice_.isUserTyping())
        co_await clock_.pause(1s);
    answer.complete({});
}

void GuideQuestion::answer(Grant grant) {
    if (const auto answer = awaited_.lock())
        answer->complete(grant);
}

bool GuideQuestion::isWaiting() const {
    const auto answer = awaited_.lock();
    return answer && !answer->isComplete();
}

} // namespace vebo
