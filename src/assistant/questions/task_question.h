#pragma once

#include <functional>

#include "model/questions/question.h"

namespace vebo {

/// Asks what a coding agent should do.
class TaskQuestion : public Question {
public:
    using Question::Question;

    using Start = std::function<void(const QString &task)>;
    void ask(const QString &line, Start start);

private:
    Reception answer(const UserWords &words) override;

    Start start_;
};

} // namespace vebo
