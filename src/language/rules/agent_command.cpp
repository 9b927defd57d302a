#include "language/rules/named_in_request.h"
#include "language/rules/rules.h"
#include "language/vocabulary/agents.h"

namespace vebo::rules {

/// "chiedi a Claude Code nel progetto Orto di aggiungere i test"
Match agentCommand(const Words &core, const ParseContext &context) {
    const Words verb = core.first(core.prefix(V::askVerbs));
    const auto named = targetMatch(core.from(verb.count()));
    if (!named)
        return std::nullopt;
    Words prompt = named->rest;
    if (verb.isOneOf(V::tellVerbs) && prompt && isOneOf(prompt[0], V::tellConnectors))
        prompt = prompt.from(1);
    if (!isCLI(named->agent))
        return intent::Ask{named->agent, prompt.written(), std::nullopt, false};
    const SessionPrefix session = sessionPrefix(prompt, context);
    return intent::Ask{named->agent, session.rest.written(), session.project, session.isNew};
}

} // namespace vebo::rules
