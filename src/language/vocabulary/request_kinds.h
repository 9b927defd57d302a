/*
 * Holds word tables, Italian beside English, by which a request can be sorted: a question, a sum,
 * a plain command, a job of several steps or a matter of code. The tables overlap in what they
 * catch: "open the project" has "open" from one and "project" from another, so whoever reads them
 * must settle which sign counts more. Entries are in small letters without accents or apostrophes,
 * and a new one has to follow suit.
 */
#pragma once

#include "language/vocabulary/phrase.h"

/// Signs of what a request that goes to a brain is like, and so of the brain that suits it.
namespace vebo::V {

// "cos" is what is left of "cos'è" when the apostrophe parts the words.
inline constexpr Phrase questionStarts[] = {
    "chi", "cosa", "che", "perche", "come", "quando", "quale", "quali", "spiegami", "dimmi",
    "raccontami", "cos",
    "who", "what", "why", "how", "when", "which", "explain", "tell",
};

inline constexpr Phrase sumQuestions[] = {"quanto fa", "how much is"};

// Single words, so they also turn up in longer requests: "open the report and then compare" has
// "open", but "and then" and "compare" from severalSteps as well.
inline constexpr Phrase easyWords[] = {
    "apri", "aprimi", "chiudi", "chiudimi", "esci", "avvia", "lancia", "metti", "mettimi", "suona",
    "riproduci", "alza", "abbassa", "volume", "muto", "silenzia", "pausa", "riprendi", "prossima",
    "successiva", "precedente", "salta", "timer", "sveglia", "luminosita", "wifi", "scura", "chiara",
    "batteria", "calcola", "musica", "canzone",
    "open", "launch", "quit", "close", "play", "pause", "resume", "skip", "next", "previous",
    "louder", "quieter", "mute", "unmute", "alarm", "brightness", "dark", "battery", "calculate",
    "music", "song",
};

// Either deeds in a row ("e poi", "after that") or one deed over many things ("per ogni", "all
// the").
inline constexpr Phrase severalSteps[] = {
    "e poi", "dopodiche", "per ogni", "tutti i", "tutte le", "progetti", "pianifica", "organizza",
    "confronta", "passo passo",
    "and then", "after that", "for each", "all the", "projects", "plan", "organize", "compare",
    "step by step",
};

// Singular and plural are separate entries, as "bug" and "bugs" are.
inline constexpr Phrase codingWords[] = {
    "codice", "compila", "funzione", "funzioni", "metodo", "classe", "progetto", "componente",
    "implementa", "errore", "errori", "migrazione", "dipendenze", "pacchetto", "revisione",
    "terminale", "documentazione",
    "code", "coding", "bug", "bugs", "test", "tests", "build", "compile", "commit", "branch",
    "merge", "refactor", "refactoring", "function", "functions", "method", "class", "file", "files",
    "repo", "repository", "project", "api", "endpoint", "deploy", "script", "component", "database",
    "query", "server", "frontend", "backend", "css", "html", "swift", "python", "javascript",
    "typescript", "react", "crash", "stacktrace", "implement", "error", "errors", "lint", "issue",
    "feature", "release", "migration", "schema", "log", "logs", "dependencies", "package", "review",
    "npm", "pip", "cargo", "xcode", "terminal", "readme", "docs", "pull request", "type check",
};

} // namespace vebo::V
