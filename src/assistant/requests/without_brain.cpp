#include "assistant/requests/without_brain.h"

#include "assistant/requests/intent_dispatch.h"
#include "assistant/services.h"
#include "base/one_of.h"
#include "language/calculator.h"
#include "language/intent_parser.h"
#include "language/sentences/phrasing.h"

namespace vebo {

/// "What reminders do I have"; with a brain, it knows best which of the user's things are meant.
static std::optional<Deed> remindersIn(const QString &text) {
    static const sentences::Phrasings<int> ways{
        {0,
         "[<mostra>] [che|quali|tutti] [i] [miei] promemoria [ho|ci sono] [[di|per] {day}]|"
         "(ho|ci sono) [dei|altri] promemoria [[di|per] {day}]",
         "[<show>] [what|which|all] [of] [my|the] reminders [do i have|have i got|are there|"
         "i have] [[for|on] {day}]|"
         "(do i have|have i got|are there) [any] reminders [[for|on] {day}]"}};
    std::optional<Deed> asked;
    ways.match(Request(text).wish(), {}, [&](int, const sentences::Found &found) {
        const QString day = found["day"].normalized();
        asked = deed::Reminders{day.isEmpty() ? std::nullopt : std::optional(day)};
        return true;
    });
    return asked;
}

/// What a brain was to look at only since there may be more to it: "next", while nothing plays, or
/// "wake me at seven", after a talk about tomorrow. Programs are looked for otherwise.
static std::optional<Deed> understoodIn(const QString &text) {
    if (const auto sum = Calculator::sumIn(text))
        return deed::Calculate{*sum};
    if (const auto reminders = remindersIn(text))
        return reminders;
    const auto deedIn = []<typename Case>(const Case &meaning) -> std::optional<Deed> {
        constexpr bool takesABrain =
            OneOf<Case, deed::AgentTask, deed::ShowMe, deed::Walkthrough, deed::Write>;
        if constexpr (isDeed<Case> && !takesABrain)
            return Case::effect <= Effect::reversible ? std::optional<Deed>(meaning) : std::nullopt;
        else
            return std::nullopt;
    };
    const Intent meaning =
        IntentParser::parse(text, {.isProgram = [](const QString &) { return false; }});
    return std::visit(deedIn, meaning);
}

WithoutBrain::WithoutBrain(Services &services, IntentDispatch &dispatch)
    : services_(services)
    , dispatch_(dispatch)
    , missingTime_(services.io, dispatch) {}

bool WithoutBrain::take(const QString &text) {
    if (const auto deed = understoodIn(text)) {
        dispatch_.carryOut(text, *deed);
        return true;
    }
    if (missingTime_.askFor(text))
        return true;
    const auto meaning = IntentParser::likely(text);
    const bool mayBeOther = // "show me a joke"; of "open gimp" it is enough that there is none
        meaning && !isOneOf<intent::OpenApp>(*meaning) && dispatch_.namesUnknownProgram(*meaning);
    if (!meaning || mayBeOther) {
        if (services_.turn.hasSilenced) // who hasn't been understood may sleep on
            services_.timers.ringOn();
        return false;
    }
    dispatch_.handle(text, *meaning);
    return true;
}

} // namespace vebo
