#include "language/rules/rules.h"
#include "language/vocabulary/screen.h"

namespace vebo::rules {

/// "come faccio a … qui?"
static bool mentionsThisPlace(const Words &core) {
    return std::ranges::any_of(V::herePhrases, [text = core.text()](V::Phrase here) {
        return containsPhrase(text, here);
    });
}

Match screenCommand(const Words &core, const ParseContext & /*context*/) {
    if (core.isOneOf(V::agentAlone))
        return intent::AgentTask{std::nullopt};
    if (const Words task = core.after(V::agentPrefixes))
        return intent::AgentTask{task.written()};
    if (core.prefix(V::clickPrefixes) && core.count() > 1)
        return intent::AgentTask{core.written()};
    if (const Words task = core.after(V::walkthroughPrefixes))
        return intent::Walkthrough{task.written()};

    const bool asksForControl = core.prefix(V::showMePrefixes) ||
                                (core.prefix(V::whereIs) && core.containsAnyOf(V::uiWords)) ||
                                (core.prefix(V::howDoI) && mentionsThisPlace(core));
    if (asksForControl)
        return intent::ShowMe{core.request().text()};
    return std::nullopt;
}

} // namespace vebo::rules
