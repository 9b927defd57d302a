#pragma once

#include <initializer_list>
#include <string_view>

namespace vebo {

/// The agent or chat application that a request goes to. Stored by its name.
enum class AITarget {
#define VEBO_AGENT(id, ...) id,
#include "language/agent_rows.h"
#undef VEBO_AGENT
};

/// What Vebo knows of an agent besides how to work with it.
struct AgentEntry {
    const char *name; ///< for the user
    /// Its names as people say them and as speech recognition writes them, in the normal form.
    std::initializer_list<std::string_view> spoken;
    const char *symbol;
    const char *family;                ///< of brains, whose colour the mascot takes
    const char *application = nullptr; ///< the desktop entry of a chat application
    const char *program = nullptr;     ///< that of a coding agent
    const char *resume = nullptr;      ///< its argument before the session that it is to go on with
};

inline constexpr AgentEntry agentEntries[] = {
#define VEBO_AGENT(id, ...) {__VA_ARGS__},
#include "language/agent_rows.h"
#undef VEBO_AGENT
};

constexpr const AgentEntry &agentEntry(AITarget target) {
    return agentEntries[static_cast<int>(target)];
}

/// Only command-line agents have sessions in project folders.
constexpr bool isCLI(AITarget target) {
    return agentEntry(target).program != nullptr;
}

constexpr const char *displayName(AITarget target) {
    return agentEntry(target).name;
}

} // namespace vebo
