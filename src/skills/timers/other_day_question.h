#pragma once

#include "base/task.h"
#include "model/questions/question.h"

namespace vebo {

/// At night "tomorrow" is for many the day that has just begun. The alarm is set for that, and the
/// user can still have it a day later.
class OtherDayQuestion : public Question {
public:
    using Question::Question;

    void ask(const QString &line, QDate otherDay, std::function<void()> move);

private:
    Reception answer(const UserWords &words) override;

    QDate otherDay_;
    std::function<void()> move_;
};

} // namespace vebo
