#pragma once

#include "base/clock.h"
#include "model/questions/open_matter.h"

namespace vebo {

class GuideVoice;

/// A question of the guide's, and the wait for the user's answer.
class GuideQuestion : public OpenMatter {
public:
    enum class Grant { once, always, notNow };

    GuideQuestion(GuideVoice &voice, Clock &clock)
        : voice_(voice)
        , clock_(clock) {}

    /// Which words agree.
    enum class Yes { any, confirm };
    /// Nothing after 30 seconds of silence, in which nobody types. The question ends with the task.
    Task<std::optional<Grant>> ask(QString question, Yes yes = Yes::any);
    void answer(std::optional<Grant> grant);

    bool isOpen() const override;
    QString question() const override { return question_; }
    Reception take(const UserWords &words) override;
    void end() override;
    /// The user has answered by another request, which is the next that they want to hear of.
    bool wasLeft() const { return wasLeft_; }
    void forget() { wasLeft_ = false; }
    int askedCount() const { return askedCount_; }

private:
    using Answer = Completion<std::optional<Grant>>;

    Task<> endAfterSilence(Answer answer);

    GuideVoice &voice_;
    QString question_;
    Yes yes_ = Yes::any;
    Clock &clock_;
    std::weak_ptr<Answer> awaited_;
    int askedCount_ = 0;
    bool wasLeft_ = false;
};

} // namespace vebo
