#pragma once

#include "base/task.h"
#include "model/questions/question.h"

namespace vebo {

/// Has a deed wait until the user agrees to it.
class Confirmations : public Question {
public:
    using Question::Question;

    /// Asks, and runs the action if "confirm" is said within a minute: a yes is not enough.
    void request(const QString &question, std::function<Task<>()> action);
    /// The same where a yes is enough. The user may hear something else after a no than that it is
    /// left.
    void requestYes(const QString &question, std::function<Task<>()> action,
                    std::function<Task<>()> otherwise);
    /// A yes comes after all, though the user had turned to something else: they are asked again.
    /// False when there is no such thing.
    bool hearLate(const Intent &answer);
    /// The user has confirmed, but nothing waits for it.
    void tellThatNothingWaits();

    void end() override;
    void leave() override;

private:
    Reception answer(const UserWords &words) override;

    QString question_;
    std::function<Task<>()> action_;
    std::function<Task<>()> otherwise_;
    bool isYesEnough_ = false;
    std::optional<milliseconds> leftAt_; ///< by the user, without an answer
    TaskGroup running_;
};

} // namespace vebo
