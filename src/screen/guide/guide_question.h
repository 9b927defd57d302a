#pragma once

#include "base/clock.h"
#include "screen/operate/agent_permissions.h"

namespace vebo {

class GuideVoice;

/// A question of the guide's, and the wait for the user's answer.
class GuideQuestion {
public:
    using Grant = AgentPermissions::Grant;

    GuideQuestion(GuideVoice &voice, Clock &clock);

    /// Told before each question.
    std::function<void()> onAsk;

    /// Nothing after 30 seconds of silence, in which nobody types. The question ends with the task.
    Task<std::optional<Grant>> ask(QString question);
    void answer(Grant grant);

    bool isWaiting() const;
    int askedCount() const { return askedCount_; }

private:
    using Answer = Completion<std::optional<Grant>>;

    Task<> endAfterSilence(Answer answer);

    GuideVoice &voice_;
    Clock &clock_;
    std::weak_ptr<Answer> awaited_;
    int askedCount_ = 0;
};

} // namespace vebo
