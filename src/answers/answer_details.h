#pragma once

#include <QObject>

#include "answers/live_answers.h"

namespace vebo {

/// The long form of the last live answer. It is written while the model's `details` are there, and
/// once for each answer.
class AnswerDetails : public QObject {
public:
    explicit AnswerDetails(StealthHost &host);

    void open(const LiveAnswers::Answered &answered);

private:
    Task<> write(StealthDetails details, LiveAnswers::Answered answered);

    StealthHost &host_;
    std::optional<StealthDetails> written_;
    TaskSlot writing_;
};

} // namespace vebo
