#pragma once

#include "language/vocabulary/phrase.h"

/// The selected text, and the briefing.
namespace vebo::V {

inline constexpr Phrase briefing[] = {
    "briefing", "buongiorno", "briefing del mattino", "il briefing", "fammi il briefing",
    "dammi il briefing",
    "good morning", "morning briefing", "give me the briefing", "daily briefing",
};

// The selected text

inline constexpr Phrase languages[] = {
    "italiano", "inglese", "francese", "spagnolo", "tedesco", "portoghese", "olandese", "svedese",
    "norvegese", "danese", "finlandese", "polacco", "ceco", "rumeno", "ungherese", "greco", "turco",
    "russo", "ucraino", "arabo", "ebraico", "hindi", "cinese", "giapponese", "coreano", "latino",
    "croato", "albanese",
    "italian", "english", "french", "spanish", "german", "portuguese", "dutch", "swedish",
    "norwegian", "danish", "finnish", "polish", "czech", "romanian", "hungarian", "greek",
    "turkish", "russian", "ukrainian", "arabic", "hebrew", "chinese", "japanese", "korean",
    "latin", "croatian", "albanian", "vietnamese", "thai",
};

/// What follows is an instruction only when it begins with one of these; "riscrivi questa
/// funzione in swift" is about something else than the selected text.
inline constexpr Phrase instructionStarters[] = {
    "in", "con", "per", "come", "piu", "meno", "senza", "dicendo", "che",
    "more", "less", "as", "to", "into", "with", "without", "like", "for", "saying", "that",
};

} // namespace vebo::V
