/*
 * Keeps a goal together with the question it raised, and once the user's words pass as an answer,
 * appends question and answer to the goal and hands it to the callback that goes on.
 */
#include "screen/guide/goal_question.h"

#include "base/text.h"
#include "language/vocabulary/request_kinds.h"
#include "language/words.h"
#include "model/notch/notch.h"
#include "model/skill_io.h"

namespace vebo {

void GoalQuestion::ask(const QString &question, const Goal &goal) {
    question_ = question;
    goal_ = goal;
    io_.model().notch().showToast({question, "questionmark.bubble.fill"}, 5s);
    Question::ask(question);
}

/// What Vebo can do by itself is a request of its own, and so is another question.
OpenMatter::Reception GoalQuestion::answer(const UserWords &words) {
    const auto *request = std::get_if<intent::Ask>(&words.intent);
    const Request said(words.text);
    // Words understood as an Ask count only if that names no agent and they don't begin like a
    // question; otherwise isBareAnswer decides.
    const bool isAnswer =
        request ? !request->agent && !said.words().prefix(V::questionStarts) : words.isBareAnswer();
    if (!words.areForThis() || !isAnswer)
        return Reception::notMine;
    goal_.text +=
        localized(" (hai chiesto: «%1» Risposta: «%2»)", " (you asked: “%1” Answer: “%2”)")
            .arg(question_, words.text);
    goal_.said += '\n' + words.text;
    goOn_(goal_);
    return Reception::answered;
}

} // namespace vebo
