/*
 * Takes the user through the questions one by one: a choice, a set of ticks or a written text ends
 * in store, which moves on to the next question. What doesn't fit the current question returns
 * before that.
 */
#include "model/jobs/permission_request.h"

namespace vebo {

const AgentQuestion *QuestionDraft::current() const {
    return index >= 0 && index < questions.size() ? &questions[index] : nullptr;
}

void QuestionDraft::choose(int option) {
    const AgentQuestion *question = current();
    if (!question || option < 0 || option >= question->options.size())
        return;
    // remove returns false for an option that wasn't ticked, so choosing the same one twice
    // unticks it.
    if (!question->multiSelect)
        store({question->options[option].label});
    else if (!picked.remove(option))
        picked.insert(option);
}

void QuestionDraft::chooseAll(const QList<int> &options) {
    const AgentQuestion *question = current();
    if (!question || options.isEmpty())
        return;
    if (!question->multiSelect)
        return choose(options.first());
    picked.clear();
    for (const int option : options)
        if (option >= 0 && option < question->options.size())
            picked.insert(option);
    submit();
}

void QuestionDraft::submit() {
    const AgentQuestion *question = current();
    if (!question || !question->multiSelect || picked.isEmpty())
        return;
    QStringList labels;
    // Goes by the question's own order, since the set doesn't keep that of the ticking.
    for (int option = 0; option < question->options.size(); ++option)
        if (picked.contains(option))
            labels.append(question->options[option].label);
    store(labels);
}

void QuestionDraft::answer(const QString &text) {
    if (current() && !text.isEmpty())
        store({text});
}

// The callers make sure that there is a current question, whose id is read here without a check.
void QuestionDraft::store(const QStringList &answer) {
    answers[current()->id] = answer;
    picked.clear();
    ++index;
}

} // namespace vebo
