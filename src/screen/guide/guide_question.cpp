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
    const DelayedCall timeOut = clock_.after(30s, [given = *answer] { given.complete({}); });
    voice_.notice({question, "exclamationmark.shield.fill"});
    voice_.say(question);
    co_return co_await *answer;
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
