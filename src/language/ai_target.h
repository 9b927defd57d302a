#pragma once

namespace vebo {

/// The agent or chat application that a request goes to. Stored by its name.
enum class AITarget {
    claude,     ///< the Claude desktop application
    chatgpt,    ///< the ChatGPT desktop application
    claudeCode, ///< the three command-line coding agents
    codex,
    gemini,
};

/// Only command-line agents have sessions in project folders.
constexpr bool isCLI(AITarget target) {
    return target != AITarget::claude && target != AITarget::chatgpt;
}

constexpr const char *displayName(AITarget target) {
    constexpr const char *names[] = {"Claude", "ChatGPT", "Claude Code", "Codex", "Gemini"};
    return names[static_cast<int>(target)];
}

} // namespace vebo
