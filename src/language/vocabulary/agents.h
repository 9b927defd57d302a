#pragma once

#include "language/vocabulary/small_words.h"

/// Coding agents, their sessions and projects, and git. The agents' names stand in
/// language/agent_rows.h.
namespace vebo::V {

inline constexpr Phrase askVerbs[] = {
    "chiedi a", "chiedi al", "chiedi alla", "chiedi ad", "chiedi", "chiedere a", "domanda a",
    "domanda al", "di a", "dici a", "manda a", "scrivi a", "usa", "con",
    "ask", "tell", "send to", "write to", "use", "with", "have", "let", "get",
};

/// Of the ask verbs those that need a task behind the name.
inline constexpr Phrase haveVerbs[] = {"have", "let", "get"};

/// Of the ask verbs those that also only choose an agent: "use Claude instead".
inline constexpr Phrase useVerbs[] = {"usa", "con", "use", "with"};

/// Of the ask verbs those with which "that" leads to the task, and not to a question.
inline constexpr Phrase tellVerbs[] = {
    "di a", "dici a", "scrivi a", "manda a",
    "tell", "write to", "send to",
};

inline constexpr Phrase that[] = {"che", "that"};

/// Between an agent's name and what it is to do.
inline constexpr Phrase duties[] = {
    "di", "per", "deve", "dovrebbe", "puo", "potrebbe", "che deve",
    "to", "should", "must", "has to", "needs to", "can", "could", "that it should", "it should",
};

/// May stand beside the name of a project or an agent that answers a question.
inline constexpr auto aroundNames = joined(definiteArticles, belonging, {
    "in", "su", "sul", "nel", "nella", "con", "per", "quello", "quella", "progetto",
    "usa", "e", "ok", "grazie",
    "on", "with", "for", "of", "one", "project", "use", "and", "it", "s", "please", "thanks",
});

// Sessions

inline constexpr Phrase newSession[] = {
    "nuova sessione", "sessione nuova", "nuovo thread",
    "new session", "new thread",
};

// Projects

inline constexpr Phrase projectPrefixes[] = {
    "nel progetto", "nel repo", "nella cartella", "sul progetto", "in progetto", "progetto",
    "in project", "in the project", "on project", "in the repo", "in repo", "in the folder",
    "project",
};

inline constexpr Phrase inWords[] = {"in",   "nel",  "nell", "nella", "su",
                                     "sul", "sull", "sulla", "on"};

/// Where or for what something is to be done, and no article behind it.
inline constexpr Phrase placeWords[] = {
    "in", "nel", "nell", "nella", "su", "sul", "sull", "sulla", "a", "ad", "di", "da", "per", "dentro",
    "on", "to", "into", "inside", "of", "for", "at", "from",
};

inline constexpr Phrase placeWordsWithArticle[] = {
    "al", "allo", "alla", "all", "dal", "dallo", "dalla", "dall", "del", "dello", "della", "dell",
    "nello", "sullo",
};

/// Work in all of them is a job in each.
inline constexpr Phrase everyProject[] = {
    "entrambi i progetti", "tutti i progetti", "tutti i miei progetti", "tutti e due i progetti",
    "ogni progetto",       "both projects",    "all projects",          "all my projects",
    "all the projects",    "each project",     "every project",         "both of my projects"};
/// Of the connectors those that say that a project follows, known or not.
inline constexpr Phrase projectWords[] = {"progetto", "repo", "project"};

} // namespace vebo::V
