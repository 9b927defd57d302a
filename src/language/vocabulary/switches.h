/*
 * Gives the words to take a switching request apart: one table says on, one says off, one lists
 * what may stand around them, and the rest each name a thing to switch. In "turn the wifi back
 * on", "on" gives the direction, "wifi" the thing, and "turn", "the" and "back" are fillers.
 */
#pragma once

#include "language/vocabulary/phrase.h"

/// What can be switched on and off, and the words that do it: "turn the wifi back on".
namespace vebo::V {

// clang-format off

inline constexpr Phrase onWords[] = {
    "accendi", "accendere", "riaccendi", "attiva", "attivare", "riattiva", "abilita", "riabilita",
    "on", "enable", "activate",
};

// Compare whole words: "disattiva" ends in "attiva" and "deactivate" in "activate", so a search
// for parts of words would find on in off.
inline constexpr Phrase offWords[] = {
    "spegni", "spegnere", "disattiva", "disattivare", "disabilita", "stacca", "togli",
    "off", "disable", "deactivate",
};

/// May stand beside them.
inline constexpr Phrase switchFillers[] = {
    "il", "lo", "la", "l", "di", "nuovo", "adesso", "ora", "subito",
    "turn", "switch", "put", "the", "my", "this", "back", "again", "now",
};

inline constexpr Phrase wifi[] = {"wifi", "wi fi", "wireless", "rete wifi", "rete wi fi"};

inline constexpr Phrase bluetooth[] = {"bluetooth"};

// The "not" belongs to the name and doesn't turn the request around.
inline constexpr Phrase doNotDisturb[] = {
    "non disturbare", "modalita non disturbare", "full immersion", "modalita concentrazione",
    "do not disturb", "do not disturb mode", "don t disturb", "focus", "focus mode",
};

inline constexpr Phrase darkMode[] = {
    "modalita scura", "tema scuro", "modalita notte",
    "dark mode", "dark theme", "night mode",
};

inline constexpr Phrase lightMode[] = {
    "modalita chiara", "tema chiaro",
    "light mode", "light theme",
};

inline constexpr Phrase stealth[] = {
    "stealth", "modalita stealth", "modalita invisibile",
    "stealth mode",
};

inline constexpr Phrase microphone[] = {"microfono", "microphone", "mic"};

// "your" and "tua" are no switchFillers, so the longer forms are entered whole.
inline constexpr Phrase ownVoice[] = {"voce", "tua voce", "voice", "your voice"};

inline constexpr Phrase sound[] = {"audio", "suono", "sound"};

inline constexpr Phrase display[] = {"schermo", "display", "monitor", "screen"};

// clang-format on

} // namespace vebo::V
