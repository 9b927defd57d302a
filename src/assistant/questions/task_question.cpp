#include "assistant/questions/task_question.h"

#include "base/one_of.h"

namespace vebo {

void TaskQuestion::ask(const QString &line, Start start) {
    start_ = std::move(start);
    Question::ask(line);
}

/// Whatever Vebo does itself isn't for the agent, and neither is what names another one.
OpenMatter::Reception TaskQuestion::answer(const UserWords &words) {
    const auto *request = std::get_if<intent::Ask>(&words.intent);
    const bool isTask =
        request ? !request->agent
                : isOneOf<intent::ContinueSession, intent::Write, intent::Summarize>(words.intent);
    if (!words.areForThis() || !isTask)
        return Reception::notMine;
    start_(words.text);
    return Reception::answered;
}

} // namespace vebo
