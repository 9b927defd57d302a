/*
 * Recognises requests that concern the screen: a task for the agent to carry out, a walkthrough,
 * or being shown where something is. The checks run from the most explicit wording to the vaguest,
 * and the first that fits decides.
 */
#include "language/rules/rules.h"
#include "language/vocabulary/screen.h"

namespace vebo::rules {

Match screenCommand(const Words &core, const ParseContext & /*context*/) {
    if (core.isOneOf(V::agentAlone))
        return intent::AgentTask{std::nullopt};
    if (const Words task = core.after(V::agentPrefixes))
        return intent::AgentTask{task.written()};
    // The verb stays in the task, as it says what to do. Alone it names nothing to click.
    if (core.prefix(V::clickPrefixes) && core.count() > 1)
        return intent::AgentTask{core.written()};
    if (const Words task = core.after(V::walkthroughPrefixes))
        return intent::Walkthrough{task.written()};

    // "Where is" and "how do I" also open ordinary questions, so they need a second sign that the
    // screen is meant.
    const bool asksForControl = core.prefix(V::showMePrefixes) ||
                                (core.prefix(V::whereIs) && core.containsAnyOf(V::uiWords)) ||
                                (core.prefix(V::howDoI) && core.holds(V::herePhrases));
    if (asksForControl)
        return intent::ShowMe{core.request().text()};
    return std::nullopt;
}

} // namespace vebo::rules
