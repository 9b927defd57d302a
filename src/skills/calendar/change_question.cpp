/*
 * Keeps a change back until the user has agreed to it. Asking stores the change as a function, a
 * yes starts it as a task, and a no or the end of the question drops it unrun.
 */
#include "skills/calendar/change_question.h"

#include "base/text.h"
#include "model/skill_io.h"

namespace vebo {

void ChangeQuestion::ask(const QString &question, std::function<Task<>()> change) {
    change_ = std::move(change);
    Question::ask(question);
}

void ChangeQuestion::end() {
    Question::end();
    change_ = nullptr;
}

OpenMatter::Reception ChangeQuestion::answer(const UserWords &words) {
    if (!words.isBareAnswer())
        return Reception::notMine;
    if (!words.areForThis()) { // so that the user hears what it would have been for
        askAgain();
        return Reception::askedBack;
    }
    // A doubtful no is taken, as it changes nothing; a doubtful yes must be typed.
    if (words.areDoubtful && !isOneOf<intent::Deny>(words.answer))
        return askToType();
    // Taken out of the member first, so one question can't start its change twice.
    const auto change = std::exchange(change_, nullptr);
    if (isOneOf<intent::Deny>(words.answer))
        io_.speak(localized("Ok, lascio stare.", "Okay, I'll leave it."), SpeechKind::answer);
    else
        changing_.start(change());
    return Reception::answered;
}

} // namespace vebo
