/*
 * Builds the table of coding agents once, at its first use, by expanding the rows of agent_rows.h
 * into calls of add.
 */
#include "agents/providers/coding_agent.h"

namespace vebo {

namespace {

template <AITarget agent>
void add(std::map<AITarget, CodingAgent> &agents) {
    // Decided while compiling, so targets that aren't CLIs need no makeProvider to link.
    if constexpr (isCLI(agent))
        agents.emplace(agent, CodingAgent{makeProvider<agent>, sessionReader<agent>()});
}

} // namespace

const std::map<AITarget, CodingAgent> &codingAgents() {
    static const std::map<AITarget, CodingAgent> agents = [] {
        std::map<AITarget, CodingAgent> all;
#define VEBO_AGENT(id, ...) add<AITarget::id>(all);
#include "language/agent_rows.h"
#undef VEBO_AGENT
        return all;
    }();
    return agents;
}

} // namespace vebo
