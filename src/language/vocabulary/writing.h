#pragma once

#include "language/vocabulary/phrase.h"

/// Facts to remember, notes, shortcuts and text to type.
namespace vebo::V {

// clang-format off

inline constexpr Phrase rememberPrefixes[] = {
    "ricordati che", "ricorda che", "tieni a mente che", "memorizza che", "segnati che",
    "sappi che",
    "remember that", "keep in mind that", "don t forget that", "dont forget that",
};

inline constexpr Phrase forgetPrefixes[] = {
    "dimenticati che", "dimentica che", "dimenticati di", "dimentica di", "scordati che",
    "scordati di", "dimentica", "scordati",
    "forget that", "forget about", "forget",
};

inline constexpr Phrase allFacts[] = {"tutto", "tutto quanto", "everything", "all"};

inline constexpr Phrase notePrefixes[] = {
    "prendi nota che", "prendi nota di", "prendi nota", "prendi un appunto", "fai una nota",
    "crea una nota", "nuova nota", "scrivi una nota", "scrivi un appunto", "annota che", "annota",
    "nota",
    "take a note that", "take a note", "make a note that", "make a note", "note that", "note down",
    "note to self", "write a note that", "write a note", "write down that",
    "write down",
};

inline constexpr Phrase shortcutPrefixes[] = {
    "esegui il comando rapido", "esegui comando rapido", "avvia il comando rapido",
    "lancia il comando rapido", "fai partire il comando rapido", "comando rapido",
    "esegui la scorciatoia",
    "run the shortcut", "run shortcut", "start the shortcut",
};

inline constexpr Phrase dictateVerbs[] = {
    "digita", "detta", "scrivi testualmente",
    "type", "dictate", "write exactly",
};

inline constexpr Phrase writeVerbs[] = {"scrivi", "scrivimi", "write"};

/// After a write verb these begin a text to compose, not one to type.
inline constexpr Phrase composeStarters[] = {
    "un", "una", "uno", "a", "al", "alla", "allo", "ai", "agli", "alle", "il", "lo", "la", "i",
    "gli", "le", "l", "che", "qualcosa", "come", "me",
    "an", "the", "to", "that", "something", "how", "down",
};

/// And so does any of these among its first words: "scrivi due righe", "write unit tests".
inline constexpr Phrase composedTexts[] = {
    "righe", "idee", "codice", "test", "documentazione", "istruzioni", "commenti",
    "email", "mail", "lines", "ideas", "tips", "code", "tests", "docs", "documentation",
    "instructions", "comments", "reasons", "sentences", "paragraphs",
};

// clang-format on

} // namespace vebo::V
