#pragma once

#include "model/questions/question.h"

namespace vebo {

class IntentDispatch;

/// "Set a timer", "wake me tomorrow": where no model asks for how long or at what time, Vebo does.
class MissingTime {
public:
    MissingTime(SkillIO &io, IntentDispatch &dispatch)
        : io_(io)
        , dispatch_(dispatch)
        , question_(io) {}

    /// False when a time wouldn't make it whole.
    bool askFor(const QString &request);

private:
    OpenMatter::Reception answer(const QString &request, const UserWords &words);

    SkillIO &io_;
    IntentDispatch &dispatch_;
    Question question_;
};

} // namespace vebo
