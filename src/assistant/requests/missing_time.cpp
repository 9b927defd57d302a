/*
 * Asks back when a request for a timer or an alarm lacks its time, and carries out the whole once
 * the reply supplies it. askFor() finds out by trial which kind of time is missing and leaves a
 * question that keeps the request; answer() joins the two, and the parser judges the sum.
 */
#include "assistant/requests/missing_time.h"

#include "assistant/requests/intent_dispatch.h"
#include "base/one_of.h"
#include "base/text.h"
#include "language/intent_parser.h"
#include "language/second_thought.h"
#include "model/skill_io.h"

namespace vebo {

/// Whether these words make it a timer or an alarm.
static std::optional<Intent> completed(const QString &request, const QString &time) {
    const Intent whole = IntentParser::parse(request + ' ' + time);
    return isOneOf<intent::Timer, intent::Alarm>(whole) ? std::optional(whole) : std::nullopt;
}

bool MissingTime::askFor(const QString &request) {
    // The sample times only choose the question and are then dropped. Length is tried first, so it
    // wins where both would fit.
    const bool isLength = completed(request, localized("5 minuti", "5 minutes")).has_value();
    if (!isLength && !completed(request, localized("alle 8", "at 8")))
        return false;
    // The request is captured by copy, since the answer comes after askFor() has returned.
    question_.ask(isLength ? localized("Per quanto tempo?", "For how long?")
                           : localized("A che ora?", "At what time?"),
                  [=, this](const UserWords &words) { return answer(request, words); });
    return true;
}

/// "Ten minutes", "ten", "at eight", "eight"
OpenMatter::Reception MissingTime::answer(const QString &request, const UserWords &words) {
    if (!words.areForThis() || !isOneOf<intent::Ask>(words.intent))
        return OpenMatter::Reception::notMine;
    if (isOneOf<intent::Deny>(words.answer)) {
        io_.speak(localized("Ok.", "Okay."), SpeechKind::answer);
        return OpenMatter::Reception::answered;
    }
    // The reply is tried as it stands before words are added: "ten" becomes "ten", "at ten", then
    // "ten minutes", and the first that makes a timer or an alarm is taken.
    for (const QString &form :
         {QString("%1"), localized("alle %1", "at %1"), localized("%1 minuti", "%1 minutes")}) {
        const QString time = form.arg(SecondThought::meantIn(words.text));
        if (const auto whole = completed(request, time)) {
            dispatch_.handle(request + ' ' + time, *whole);
            return OpenMatter::Reception::answered;
        }
    }
    return OpenMatter::Reception::notMine;
}

} // namespace vebo
