/*
 * Walks through the agents and picks those that fit, by kind for the lists and by program for the
 * search. isCLI() decides the kind: an agent with a program is a coding one, any other a chat.
 */
#include "language/agent_names.h"

#include "base/enum_names.h"

namespace vebo {

template <typename Name>
static QStringList namesOf(AgentKind kind, Name name) {
    QStringList names;
    for (const AITarget agent : enumValues<AITarget>)
        if (isCLI(agent) == (kind == AgentKind::coding))
            names += name(agent);
    return names;
}

QStringList displayNames(AgentKind kind) {
    return namesOf(kind, displayName);
}

QStringList agentPrograms() {
    return namesOf(AgentKind::coding, [](AITarget agent) { return agentEntry(agent).program; });
}

// "claude" gives claudeCode and not claude, as the chat application has no program. Upper and
// lower case count as different.
std::optional<AITarget> agentOfProgram(QStringView program) {
    for (const AITarget agent : enumValues<AITarget>)
        if (isCLI(agent) && program == QLatin1StringView(agentEntry(agent).program))
            return agent;
    return std::nullopt;
}

} // namespace vebo
