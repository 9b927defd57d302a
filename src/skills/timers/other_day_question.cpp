/*
 * Offers to move something to another day, and does so when the answer names that day or is a bare
 * one that doesn't deny.
 */
#include "skills/timers/other_day_question.h"

#include "base/text.h"
#include "language/when.h"
#include "model/skill_io.h"

namespace vebo {

void OtherDayQuestion::ask(const QString &line, QDate otherDay, std::function<void()> move) {
    otherDay_ = otherDay;
    move_ = std::move(move);
    Question::ask(line);
}

OpenMatter::Reception OtherDayQuestion::answer(const UserWords &words) {
    if (!words.areForThis())
        return Reception::notMine;
    const auto named = When::of(words.text, io_.model().clock().now());
    const bool isDay = named && named->day && !named->time;
    if (!words.isBareAnswer() && !isDay)
        return Reception::notMine;
    // A named day decides by itself; yes or no counts only without one. Any day but the offered
    // one leaves things as they are.
    const bool isOther = isDay ? named->day == otherDay_ : !isOneOf<intent::Deny>(words.answer);
    if (isOther)
        move_();
    else
        io_.speak(localized("Ok.", "Okay."), SpeechKind::answer);
    return Reception::answered;
}

} // namespace vebo
