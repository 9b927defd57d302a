// One row for each chat application and coding agent: language/ai_target.h says what it holds, and
// makes AITarget of the rows. A coding agent also has a folder in agents/providers/. The names
// under which they are stored come first.

// clang-format off

VEBO_AGENT(claude,
           .name = "Claude",
           .spoken = {"claude", "cloud", "clod", "clode", "claud", "clawd", "cloude"},
           .symbol = "asterisk", .family = "claude",
           .application = "com.anthropic.Claude.desktop")

VEBO_AGENT(chatgpt,
           .name = "ChatGPT",
           .spoken = {"chatgpt", "chat gpt", "ciat gpt", "chad gpt", "chat gp", "chat g p t",
                      "chatgbt", "chat gbt", "gpt"},
           .symbol = "bubble.left.and.bubble.right.fill", .family = "openai",
           .application = "chatgpt.desktop")

VEBO_AGENT(claudeCode,
           .name = "Claude Code",
           .spoken = {"claude code", "cloud code", "clod code", "claude cod", "claudecode",
                      "clode code", "cloud cod", "cloudcode"},
           .symbol = "chevron.left.forwardslash.chevron.right", .family = "claude",
           .program = "claude", .resume = "--resume")

VEBO_AGENT(codex,
           .name = "Codex",
           .spoken = {"codex", "codecs", "codec", "kodex", "code x"},
           .symbol = "terminal.fill", .family = "openai",
           .program = "codex", .resume = "resume")

VEBO_AGENT(gemini,
           .name = "Gemini",
           .spoken = {"gemini", "gemini cli", "gemelli"},
           .symbol = "sparkle", .family = "gemini",
           .program = "gemini", .resume = "--resume")
