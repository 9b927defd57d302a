#pragma once

#include "language/when.h"
#include "model/deeds/deed_outcome.h"
#include "model/questions/question.h"

namespace vebo {

/// What Vebo asks about the moment of something new.
class MomentQuestion {
public:
    explicit MomentQuestion(SkillIO &io)
        : io_(io)
        , question_(io) {}

    /// "Tomorrow", said after midnight: `told` is of the nearer day, for which it is set whatever
    /// becomes of the question. `setLater` moves it to the other one.
    DeedOutcome askForTheDay(const QString &told, QDate later, std::function<void()> setLater);
    /// The moment that was said is over. `set` gets the one that the user names then; what they
    /// don't say anew stays.
    DeedOutcome askAnew(const QString &said, std::function<void(const When &moment)> set);

private:
    SkillIO &io_;
    Question question_;
};

} // namespace vebo
