#pragma once

#include "base/task.h"
#include "language/choice.h"
#include "model/deeds/deed_outcome.h"
#include "model/questions/question.h"

namespace vebo {

/// Which of several things a deed is for. Whoever names some agrees to it, so the question tells
/// what is done: "Which one shall I cancel: the tea; or the pasta?"
class WhichQuestion : public Question {
public:
    using Question::Question;

    DeedOutcome ask(const QString &line, const QList<Candidate> &candidates);
    /// Does it to those, by their identifiers.
    std::function<Task<DeedOutcome>(const QStringList &chosen)> onChosen;

private:
    Reception answer(const UserWords &words) override;
    Task<> perform(QString words, QStringList chosen);

    QList<Candidate> candidates_;
    TaskGroup running_;
};

} // namespace vebo
