#pragma once

#include <functional>

#include "model/questions/question.h"
#include "screen/operate/goal.h"

namespace vebo {

/// What has to be known before Vebo can go on with its work on the screen. The answer goes on with
/// that.
class GoalQuestion : public Question {
public:
    using GoOn = std::function<void(const Goal &goal)>;
    GoalQuestion(SkillIO &io, GoOn goOn)
        : Question(io)
        , goOn_(std::move(goOn)) {}

    void ask(const QString &question, const Goal &goal);

private:
    Reception answer(const UserWords &words) override;

    GoOn goOn_;
    QString question_;
    Goal goal_;
};

} // namespace vebo
