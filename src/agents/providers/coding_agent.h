#pragma once

#include "agents/providers/ai_provider.h"
#include "agents/providers/session_reader.h"
#include "base/clock.h"
#include "language/ai_target.h"

namespace vebo {

/// What a coding agent's folder has for the others. Each defines its own: a row without one doesn't
/// link.
template <AITarget agent>
AIProvider makeProvider(Clock &clock);
template <AITarget agent>
SessionReader sessionReader();
#define VEBO_AGENT(id, ...)                                                                        \
    template <>                                                                                    \
    AIProvider makeProvider<AITarget::id>(Clock & clock);                                          \
    template <>                                                                                    \
    SessionReader sessionReader<AITarget::id>();
#include "language/agent_rows.h"
#undef VEBO_AGENT

struct CodingAgent {
    AIProvider (*makeProvider)(Clock &clock);
    SessionReader sessions;
};

/// Those of all coding agents.
const std::map<AITarget, CodingAgent> &codingAgents();

} // namespace vebo
