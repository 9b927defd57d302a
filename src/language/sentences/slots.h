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

/// A slot's check, made of the function that reads what stands there.
template <auto read>
bool says(const Words &words, const ParseContext &context) {
    if constexpr (std::is_invocable_v<decltype(read), const Words &>)
        return bool(read(words));
    else
        return bool(read(words, context));
}

template <const auto &phrases>
bool isIn(const Words &words, const ParseContext & /*context*/) {
    return words.isOneOf(phrases);
}

/// Free words that are checked by what they say, and what people call music, songs and artists.
extern const std::span<const Slot> phraseSlots, musicSlots;

/// The name must be one of the tables'.
const Slot &slotNamed(std::string_view name);

} // namespace vebo::sentences
