#pragma once

#include "base/task.h"
#include "model/questions/question.h"

namespace vebo {

/// Before Vebo changes what another program has written, the user must say yes.
class ChangeQuestion : public Question {
public:
    using Question::Question;

    void ask(const QString &question, std::function<Task<>()> change);
    void end() override;

private:
    Reception answer(const UserWords &words) override;

    std::function<Task<>()> change_;
    TaskSlot changing_;
};

} // namespace vebo
