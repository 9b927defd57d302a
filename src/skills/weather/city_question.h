#pragma once

#include "model/questions/question.h"

namespace vebo {

/// "Which city?"
class CityQuestion : public Question {
public:
    using Answered = std::function<void(const intent::Weather &request)>;
    CityQuestion(SkillIO &io, Answered answered)
        : Question(io)
        , answered_(std::move(answered)) {}

    static QString line();
    /// For the weather of this day.
    void ask(const std::optional<QString> &day);

private:
    Reception answer(const UserWords &words) override;

    Answered answered_;
    std::optional<QString> day_;
};

} // namespace vebo
