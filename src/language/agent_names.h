#pragma once

#include <optional>

#include <QStringList>

#include "language/ai_target.h"

/// The agents of language/agent_rows.h in texts and prompts, in the order of their rows.
namespace vebo {

enum class AgentKind { coding, chat };

/// "Claude Code", "Codex" …, for the user.
QStringList displayNames(AgentKind kind);

/// For code, where the user has named none.
constexpr AITarget firstCodingAgent = [] {
    int row = 0;
    while (!isCLI(static_cast<AITarget>(row)))
        ++row;
    return static_cast<AITarget>(row);
}();

/// "claude", "codex" …
QStringList agentPrograms();
/// The coding agent that is this program. Many call it just that: "Claude" may be Claude Code.
std::optional<AITarget> agentOfProgram(QStringView program);

} // namespace vebo
