#pragma once

#include "language/vocabulary/phrase.h"

/// Facts to remember, and text to type.
namespace vebo::V {

// clang-format off

inline constexpr Phrase allFacts[] = {
    "tutto", "tutto quanto", "tutto di me", "tutto su di me", "tutto quello che sai di me",
    "tutto quello che sai su di me", "everything", "all", "all of it", "everything about me",
    "all about me", "everything you know about me", "all you know about me",
};

/// After a write verb they ask for a text to compose: "scrivi due righe", "write unit tests".
inline constexpr Phrase kindsOfText[] = {
    "righe", "idee", "codice", "test", "documentazione", "istruzioni", "commenti", "lettera",
    "email", "mail", "messaggio", "poesia", "letter", "message", "poem", "essay", "lines", "ideas",
    "tips", "code", "tests", "docs", "documentation", "instructions", "comments", "reasons",
    "sentences", "paragraphs",
};

// clang-format on

} // namespace vebo::V
