#pragma once

#include "agents/providers/ai_provider.h"
#include "agents/providers/session_reader.h"
#include "base/clock.h"
#include "language/ai_target.h"

namespace vebo {

/// What a coding agent's folder has for the others.
struct CodingAgent {
    AIProvider (*makeProvider)(Clock &clock);
    std::shared_ptr<const SessionReader> sessions;
};

/// Each folder defines its own: a row without one doesn't link.
template <AITarget agent>
CodingAgent codingAgent();
#define VEBO_AGENT(id, ...)                                                                        \
    template <>                                                                                    \
    CodingAgent codingAgent<AITarget::id>();
#include "language/agent_rows.h"
#undef VEBO_AGENT

/// Those of all coding agents.
const std::map<AITarget, CodingAgent> &codingAgents();

} // namespace vebo
