#pragma once

#include <string_view>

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
};

const Slot &slotAt(int number);
/// The name must be one of the table's.
int slotNumber(std::string_view name);

} // namespace vebo::sentences
