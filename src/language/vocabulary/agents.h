#pragma once

#include "language/vocabulary/small_words.h"

/// Coding agents, their sessions and projects, and git. The agents' names stand in
/// language/agent_rows.h.
namespace vebo::V {

// clang-format off

inline constexpr Phrase askVerbs[] = {
    "chiedi a", "chiedi al", "chiedi alla", "chiedi ad", "chiedi", "chiedere a", "domanda a",
    "domanda al", "di a", "dici a", "manda a", "scrivi a", "usa", "con",
    "ask", "tell", "send to", "write to", "use", "with", "have", "let", "get",
};

/// Of the ask verbs those that need a task behind the name.
inline constexpr Phrase haveVerbs[] = {"have", "let", "get"};

/// Of the ask verbs those that may be followed by "that" after the agent's name.
inline constexpr Phrase tellVerbs[] = {
    "di a", "dici a", "scrivi a", "manda a",
    "tell", "write to", "send to",
};

inline constexpr Phrase tellConnectors[] = {"di", "che", "to", "that"};

/// May stand beside the name of a project or an agent that answers a question.
inline constexpr auto aroundNames = joined(definiteArticles, {
    "in", "su", "sul", "nel", "nella", "con", "per", "di", "del", "quello", "quella", "progetto",
    "usa", "e", "ok", "grazie",
    "on", "with", "for", "of", "one", "project", "use", "and", "it", "s", "please", "thanks",
});

// Sessions

inline constexpr Phrase newSession[] = {
    "nuova sessione", "sessione nuova", "nuovo thread",
    "new session", "new thread",
};

inline constexpr Phrase sessionSwitch[] = {
    "passa alla sessione", "vai alla sessione", "apri la sessione", "apri sessione",
    "usa la sessione", "sessione",
    "session", "switch to session", "switch session", "open session", "go to session",
    "use session",
};

inline constexpr Phrase sessionConnectors[] = {"di", "del", "della", "in", "nel", "per", "of", "for"};

inline constexpr Phrase newChat[] = {
    "nuova chat", "nuova conversazione", "chat nuova", "new chat", "new conversation",
};

inline constexpr Phrase chatConnectors[] = {"con", "su", "in", "di", "per", "on", "with", "for"};

inline constexpr Phrase continueWords[] = {
    "continua", "vai avanti", "prosegui",
    "continua l ultima sessione", "continua l ultima conversazione", "riprendi l ultima sessione",
    "riprendi l ultima conversazione",
    "continue", "go on", "keep going", "carry on",
    "continue the last session", "continue the last conversation", "resume the last session",
    "resume the last conversation",
};

/// What may follow when a job is to go on; other things do too, such as a story.
inline constexpr Phrase continuedJob[] = {
    "con", "col", "coi", "da dove", "su", "sul", "nel", "il lavoro", "a lavorare", "cosi",
    "with", "where", "from where", "working", "the work", "the job",
};

/// Before what is to be shown or read again.
inline constexpr Phrase showingWords[] = {
    "mostrami", "mostra", "fammi", "vedere", "apri", "riapri", "leggimi", "leggi", "dimmi", "l", "la",
    "le", "show", "me", "open", "reopen", "read", "tell", "the", "my",
};

inline constexpr Phrase lastAnswer[] = {
    "ultima risposta", "cosa ha risposto", "cosa ha detto", "cos ha detto", "che ha detto",
    "last answer", "last reply", "last response", "what did it say", "what was the last answer",
    "what did it answer",
};

inline constexpr Phrase lastSession[] = {
    "ultima sessione", "ultima conversazione", "last session", "last conversation",
};

inline constexpr Phrase history[] = {"cronologia", "sessioni", "history", "sessions"};

// Projects

inline constexpr Phrase projectPrefixes[] = {
    "nel progetto", "nel repo", "nella cartella", "sul progetto", "in progetto", "progetto",
    "in project", "in the project", "on project", "in the repo", "in repo", "in the folder",
    "project",
};

inline constexpr Phrase inWords[] = {"in", "nel", "nella", "su", "sul", "sulla", "on"};

/// Where or for what something is to be done, and no article behind it.
inline constexpr Phrase placeWords[] = {
    "in", "nel", "nella", "su", "sul", "sulla", "a", "ad", "di", "da", "per", "dentro",
    "on", "to", "into", "inside", "of", "for", "at", "from",
};

inline constexpr Phrase focusPrefixes[] = {
    "lavoriamo su", "lavoriamo sul", "lavoriamo al", "lavora su", "lavora sul", "passa al progetto",
    "vai al progetto", "apri il progetto", "concentrati su", "focus su", "focalizzati su",
    "work on", "let s work on", "switch to project", "switch to the project",
    "go to project", "go to the project", "focus on", "open project", "open the project",
};

inline constexpr Phrase projectStatusPrefixes[] = {
    "cosa succede in", "cosa succede su", "cosa succede nel", "che succede in", "che succede su",
    "che succede nel", "a che punto e", "a che punto siamo con", "a che punto siamo su", "come va",
    "come sta andando", "come procede",
    "what s happening in", "what is happening in", "what s going on in",
    "how is", "how s", "status of", "status for",
};

inline constexpr auto projectConnectors = joined(definiteArticles, {
    "di", "del", "della", "dello", "in", "nel", "nella", "su", "sul", "sulla", "per", "con", "a", "al",
    "progetto", "repo",
    "of", "for", "on", "project",
});

/// Of the connectors those that say that a project follows, known or not.
inline constexpr Phrase projectWords[] = {"progetto", "repo", "project"};

inline constexpr Phrase projectTrailers[] = {
    "andando", "messo", "ora", "adesso",
    "going", "doing", "now",
};

// clang-format on

} // namespace vebo::V
