#pragma once

#include "base/task.h"
#include "model/questions/question.h"

namespace vebo {

/// Risky actions wait for the word "confirm": a plain yes is not enough.
class Confirmations : public Question {
public:
    using Question::Question;

    /// Asks, and runs the action if it is confirmed within a minute.
    void request(const QString &question, std::function<Task<>()> action);
    /// The same for what changes nothing: a yes is enough. The user may hear something else after a
    /// no than that it is left.
    void requestYes(const QString &question, std::function<Task<>()> action,
                    std::function<Task<>()> otherwise);
    /// The user has confirmed, but nothing waits for it.
    void tellThatNothingWaits();

    void end() override;

private:
    Reception answer(const UserWords &words) override;

    QString question_;
    std::function<Task<>()> action_;
    std::function<Task<>()> otherwise_;
    bool isYesEnough_ = false;
    TaskGroup running_;
};

} // namespace vebo
