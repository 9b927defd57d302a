#include <algorithm>

#include "base/enum_names.h"
#include "language/agent_names.h"
#include "language/deed_wish.h"
#include "language/leaning_words.h"
#include "language/rules/named_in_request.h"
#include "language/rules/rules.h"
#include "language/sentences/phrasing.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/agents.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/guide.h"
#include "language/vocabulary/request_kinds.h"
#include "language/words_of_text.h"

namespace vebo::rules {

/// What recognisers write for an agent's name are ordinary words, as in "cloud storage", and people
/// also speak of the name itself: "Gemini is my sign".
static bool isItsName(const Words &name, AITarget agent) {
    const QString called = TextNormalizer::compact(name.normalized());
    const QString itsName = TextNormalizer::compact(QString(displayName(agent)));
    return called.contains(itsName) || itsName.contains(called);
}

static bool isSpokenTo(AITarget agent, const Words &verb, const Words &name, bool hasDuty,
                       const Words &task) {
    constexpr V::Phrase telling[] = {"is", "s", "was", "means", "and", "or", "e", "ed", "o", "era"};
    constexpr V::Phrase toUser[] = {"me", "us"};
    const bool isPast = task && task[0].ends_with("ed");        // "have Claude and Codex finished"
    if (isPast && task.count() > 1 && isOneOf(task[1], toUser)) // "Claude asked me for the code"
        return false;
    if (!hasDuty && verb.isOneOf(V::useVerbs) && DeedWish::of(task.written()) == DeedWish::talk)
        return false;
    if (!task || (isItsName(name, agent) && !(isPast && verb.isOneOf(V::haveVerbs))))
        return !task || !isOneOf(task[0], telling);
    return (verb && hasDuty) || beginsLikeARequest(task.wish(V::joints));
}

/// "Claude, stop", "di' a Claude di fermarsi", "stop, I changed my mind"
static bool isToStop(const Words &task, const ParseContext &context) {
    static const sentences::Phrasings<int> phrasing{
        {0,
         "(<ferma>|<basta>|fermalo|fermala|fermati|fermarsi|smetti|smettere|smetterla) "
         "[tutto|subito|ora|adesso|di "
         "lavorare|un attimo|un momento] [<e gli altri no>|{text}]",
         "(<stop>|<enough>|pause) [it|that|now|working|everything|for a moment] [<and no "
         "other>|{text}]"}};
    return phrasing.match(task.wish(V::joints), context, [](int, const sentences::Found &found) {
        const Words why = found["text"];
        return !why || (wantedBack(why) && (why.containsAnyOf(V::negations) ||
                                            DeedWish::of(why.written()) == DeedWish::talk));
    });
}

/// "Show me what Codex did"
static bool asksWhat(const Words &beforeName) {
    return beforeName.suffix(V::questionWords) > beforeName.suffix(V::that);
}

/// Up to the agent's name, where nothing before it says more than the project: "and now I want".
static Words leadTo(const Words &request, const ParseContext &context) {
    int end = 0;
    while (end < request.count() && !targetMatch(request.from(end)))
        ++end;
    const Words lead = request.first(end);
    const Words own = // and not the verb with which the agent is told
        lead.first(end - lead.suffix(V::askVerbs)).wish(V::joined(V::openings, V::joints));
    const bool saysSomething =
        end == request.count() || WordsOfText(own.written()).alsoAsk() || asksWhat(own) ||
        !WordsOfText(context.projectNames.join(' ')).addedBy(own.normalized()).isEmpty();
    return saysSomething ? request.first(0) : lead;
}

/// "Fix the tests, Codex": the task stands before the name. Nobody hears the comma: without it, a
/// word of code must, since "try the new Codex" is about the agent.
static Match calledAtLast(const Words &core, const ParseContext &context) {
    constexpr int longestName = 2;
    for (int count = longestName; count > 0; --count) {
        const Words task = core.first(core.count() - count), name = core.from(task.count());
        const auto named = task ? targetMatch(name) : std::nullopt;
        if (!named || named->rest || !isItsName(name, named->agent))
            continue;
        const SessionPrefix session = sessionPrefix(task, context);
        const bool isApart =
            task.written().endsWith(u',') ||
            (task.count() > 1 && task.from(task.count() - 1).holds(V::codingWords));
        const bool isSaidOfIt = DeedWish::of(session.rest.name()) == DeedWish::talk;
        return isApart && !isSaidOfIt // "I know Anna, Tom, Claude"
                   ? Match(intent::Ask{named->agent, session.rest.name(), session.project,
                                       session.isNew})
                   : std::nullopt;
    }
    return std::nullopt;
}

/// "chiedi a Claude Code nel progetto Orto di aggiungere i test"
Match agentCommand(const Words &core, const ParseContext &context) {
    const SessionPrefix place = sessionPrefix(core, context); // "in Orto, have Codex …"
    const Words lead = leadTo(place.rest, context);
    const Words verb = lead.from(lead.count() - lead.suffix(V::askVerbs));
    const Words called = place.rest.from(lead.count());
    const auto named = targetMatch(called);
    if (!named)
        return calledAtLast(core, context);
    const Words name = called.first(called.count() - named->rest.count());
    const bool maySeeProjects = isCLI(named->agent) || agentOfProgram(enumName(named->agent));
    SessionPrefix session{.rest = named->rest};
    const auto skipDuty = [&] {
        const int that = verb.isOneOf(V::tellVerbs) ? session.rest.prefix(V::that) : 0;
        session.rest = session.rest.from(std::max(
            {that, session.rest.prefix(V::duties), session.rest.prefix(V::politeBeginnings)}));
        constexpr V::Phrase itself[] = {"he", "it", "she", "they"};
        if (const Words duty = session.rest.after(itself).after(V::duties)) // "he can stop"
            session.rest = duty;
    };
    skipDuty();
    if (maySeeProjects)
        session = sessionPrefix(session.rest, context);
    skipDuty(); // "in Orto to add tests"
    if (!session.rest && verb.isOneOf(V::tellVerbs) && core.toEndOfRequest().suffix(V::thanking))
        return std::nullopt; // "tell Claude thanks"
    const bool hasDuty = named->rest.count() > session.rest.count();
    if (!isSpokenTo(named->agent, verb, name, hasDuty, session.rest) ||
        (lead && !verb && !hasDuty && !beginsLikeARequest(session.rest.wish())))
        return std::nullopt;
    const auto [meant, possible] = projectsNamed(lead, context); // "for shop: Claude, fix"
    if (meant.size() > 1 || !possible.isEmpty())
        return std::nullopt;
    const auto project = session.project   ? session.project
                         : meant.isEmpty() ? place.project
                                           : std::optional(meant.first());
    if (isToStop(session.rest, context))
        return intent::StopJob{.project = project.value_or(QString()),
                               .agent = enumName(named->agent)};
    return intent::Ask{named->agent, session.rest.written(), project,
                       maySeeProjects && (session.isNew || place.isNew)};
}

} // namespace vebo::rules
