#include "base/enum_names.h"
#include "language/rules/named_in_request.h"
#include "language/rules/rules.h"
#include "language/sentences/phrasing.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/agents.h"

namespace vebo::rules {

/// What recognisers write for an agent's name are ordinary words, as in "cloud storage", and people
/// also speak of the name itself: "Gemini is my sign".
static bool isSpokenTo(AITarget agent, const Words &verb, const Words &name, const Words &task) {
    constexpr V::Phrase telling[] = {"is", "s", "was", "means", "and", "or", "e", "ed", "o", "era"};
    const QString called = TextNormalizer::compact(name.normalized());
    const QString itsName = TextNormalizer::compact(QString(displayName(agent)));
    const bool isItsName = called.contains(itsName) || itsName.contains(called);
    if (!task || (isItsName && !verb.isOneOf(V::haveVerbs)))
        return !task || verb || !isOneOf(task[0], telling);
    return (verb && isOneOf(task[0], V::tellConnectors)) ||
           beginsLikeARequest(task.wish(V::joints));
}

/// "Claude, stop", "di' a Claude di fermarsi"
static bool isToStop(const Words &task) {
    static const sentences::Phrasing phrasing(
        "(<ferma>|<basta>|fermati|fermarsi|smetti|smettere|smetterla) [tutto|subito|ora|adesso|di "
        "lavorare|un attimo|un momento]",
        "(<stop>|<enough>|pause) [it|that|now|working|everything|for a moment]");
    return phrasing.fits(task.wish(V::joints));
}

/// "chiedi a Claude Code nel progetto Orto di aggiungere i test"
Match agentCommand(const Words &core, const ParseContext &context) {
    const SessionPrefix place = sessionPrefix(core, context); // "in Orto, have Codex …"
    const Words verb = place.rest.first(place.rest.prefix(V::askVerbs));
    const Words called = place.rest.from(verb.count());
    const auto named = targetMatch(called);
    if (!named)
        return std::nullopt;
    const Words name = called.first(called.count() - named->rest.count());
    if (!isSpokenTo(named->agent, verb, name, sessionPrefix(named->rest, context).rest))
        return std::nullopt;
    Words prompt = named->rest;
    const bool leadsOn = verb.isOneOf(V::tellVerbs) || verb.isOneOf(V::haveVerbs);
    if (leadsOn && prompt && isOneOf(prompt[0], V::tellConnectors))
        prompt = prompt.from(1);
    if (isToStop(prompt))
        return intent::StopJob{.project = place.project.value_or(QString()),
                               .agent = enumName(named->agent)};
    if (!isCLI(named->agent))
        return intent::Ask{named->agent, prompt.written(), place.project, false};
    const SessionPrefix session = sessionPrefix(prompt, context);
    return intent::Ask{named->agent, session.rest.written(),
                       session.project ? session.project : place.project,
                       session.isNew || place.isNew};
}

} // namespace vebo::rules
