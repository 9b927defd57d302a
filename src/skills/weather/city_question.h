#pragma once

#include "model/questions/question.h"

namespace vebo {

/// "Which city?"
class CityQuestion : public Question {
public:
    using Question::Question;

    /// Gets what the user has said, and the request that is whole with it.
    std::function<void(const QString &words, const intent::Weather &request)> onAnswer;

    static QString line();
    /// For the weather of this day.
    void ask(const std::optional<QString> &day);
    /// Whether the user has just named this city as theirs.
    bool takeAnswer(const QString &city) { return std::exchange(city_, {}) == city; }

private:
    Reception answer(const UserWords &words) override;

    std::optional<QString> day_;
    std::optional<QString> city_;
};

} // namespace vebo
