/*
 * Asks the user back when the moment of something new is in doubt or over, and acts on the reply.
 * Both methods give the question to question_ with a handler and return its text at once; the
 * handler runs when words come in. It answers notMine to words that don't fit, and answered once
 * the matter is settled. Handlers copy their arguments but hold `this`, so the object has to
 * outlive them.
 */
#include "skills/moment_question.h"

#include "base/one_of.h"
#include "base/text.h"
#include "language/new_moment.h"
#include "language/second_thought.h"
#include "model/skill_io.h"

namespace vebo {

DeedOutcome MomentQuestion::askForTheDay(const QString &told, QDate later,
                                         std::function<void()> setLater) {
    const QString line = told + localized(" O intendi %1?", " Or did you mean %1?")
                                    .arg(localeOf(userLanguage()).dayName(later.dayOfWeek()));
    question_.ask(line, [=, this](const UserWords &words) {
        const auto named = When::of(words.text, io_.clock().now());
        // A day with a time, such as "Wednesday at five", is more than a choice between the two
        // days and isn't taken as one.
        const bool isDay = named && named->day && !named->time;
        if (!words.areForThis() || (!words.isBareAnswer() && !isDay))
            return OpenMatter::Reception::notMine;
        // Set for Tuesday, with Wednesday as `later`: "Wednesday" or "yes" moves it, "Tuesday" or
        // "no" leaves it. A named day counts before yes or no.
        if (isDay ? named->day == later : !isOneOf<intent::Deny>(words.answer))
            setLater();
        else
            io_.speak(localized("Ok.", "Okay."), SpeechKind::answer);
        return OpenMatter::Reception::answered;
    });
    return {line};
}

/// "Tomorrow", for what was to be at three today
static QString withHourOf(const QString &said, const QString &words, const QDateTime &now) {
    const auto before = When::of(said, now), anew = When::of(words, now);
    // The old time is added if the new words name a moment without one. A time marked isPart isn't
    // carried over.
    const bool isKept = anew && !anew->time && before && before->time && !before->isPart;
    return isKept ? words + ' ' + When{{}, before->time}.exactText() : words;
}

DeedOutcome MomentQuestion::askAnew(const QString &said,
                                    std::function<void(const When &moment)> set) {
    const QString line = localized("Quel momento è già passato. Quando, allora?",
                                   "That's over already. When, then?");
    question_.ask(line, [=, this](const UserWords &words) {
        // Taken when the reply comes, so that "in an hour" counts from then and not from the
        // question.
        const QDateTime now = io_.clock().now();
        const QString meant = SecondThought::meantIn(words.text);
        const auto moment = NewMoment::of(withHourOf(said, meant, now), now);
        // Comes before the check for a moment: a plain "no" names none and would be turned away as
        // notMine.
        if (words.areForThis() && isOneOf<intent::Deny>(words.answer)) {
            io_.speak(localized("Ok.", "Okay."), SpeechKind::answer);
            return OpenMatter::Reception::answered;
        }
        if (!words.areForThis() || !moment)
            return OpenMatter::Reception::notMine;
        set({moment->at.date(), moment->at.time()});
        return OpenMatter::Reception::answered;
    });
    return {line, {}, DeedOutcome::Kind::askedBack};
}

} // namespace vebo
