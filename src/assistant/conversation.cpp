#include "assistant/conversation.h"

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
         "[<show>] [what|which|all] [of] [my|the] reminders [do i have|have i got|are there|i "
         "have] "
         "[[for|on] {day}]|(do i have|have i got|are there) [any] reminders [[for|on] {day}]"}};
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

Conversation::Conversation(Services &s)
    : context(s)
    , router(s.io, s.turn, s.announcer, s.agents, s.text)
    , performer(s, router)
    , actions(s, performer)
    , turns(s.clock, s.model, s.turn, s.history, s.announcer, s.brains, actions, context, router)
    , agentIntents(s, router, turns)
    , pastSessions(s, agentIntents, router)
    , stop(s, turns)
    , listening(s, stop)
    , followUp(s)
    , dispatch(s, performer, turns, agentIntents, pastSessions, stop)
    , missingTime(s.io, dispatch)
    , rules(s, performer, turns, dispatch, followUp)
    , settings(s) {
    turns.takeForScreen = std::bind_front(&IntentDispatch::takeForScreen, &dispatch);
    turns.doLikely = [this, &s](const QString &text) {
        if (const auto deed = understoodIn(text)) {
            dispatch.carryOut(text, *deed);
            return true;
        }
        if (missingTime.askFor(text))
            return true;
        const auto meaning = IntentParser::likely(text);
        const bool mayBeOther = // "show me a joke"; of "open gimp" it is enough that there is none
            meaning && !isOneOf<intent::OpenApp>(*meaning) &&
            dispatch.namesUnknownProgram(*meaning);
        if (!meaning || mayBeOther) {
            if (s.turn.hasSilenced) // who hasn't been understood may sleep on
                s.timers.ringOn();
            return false;
        }
        dispatch.handle(text, *meaning);
        return true;
    };
}

} // namespace vebo
