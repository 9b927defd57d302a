#pragma once

#include <span>
#include <string_view>

#include "language/free_words.h"
#include "language/intent_parser.h"
#include "language/words.h"

/// What can stand in the slots of patterns.
namespace vebo::sentences {

struct Slot {
    std::string_view name;
    bool (*fits)(const Words &words, const ParseContext &context);
    int longest; ///< in words; one that holds anything has no limit at the end of a sentence
    std::string_view examples; ///< a pattern, for the recogniser; * is any name that it knows
    bool holdsAnything = false;
    FreeWords::Kind kind = FreeWords::Kind::checked;
};

/// Free words that are checked by what they say, and what people call music, songs and artists.
extern const std::span<const Slot> phraseSlots, musicSlots;

/// The name must be one of the tables'.
const Slot &slotNamed(std::string_view name);

} // namespace vebo::sentences
