#pragma once

#include "language/words.h"

namespace vebo {

struct ParseContext;

/// Words that a pattern keeps as they stand.
namespace FreeWords {

enum class Kind : uint8_t {
    checked, ///< by what they say: a project, a level
    time,    ///< "in 20 minutes", "tomorrow"
    name,    ///< "She Loves You", or a text to be typed: any word may stand in it
    music,   ///< the same, and all of it: "Vivaldi, but quietly" is more than a name
    thing,   ///< "a cake", "pizza near me": nothing that is ordered belongs there
    query,   ///< the same, and what tells it: "shops that deliver", "who has won the cup"
    saying,  ///< "call mum and buy milk"
};

/// Whether they say by themselves all that is wanted: none of them stands for something that was
/// spoken of before, and neither a question nor a further order follows.
bool areWhole(const Words &words, Kind kind, const ParseContext &context);

/// "… and in an hour to call Ben", "… and 5 for the peas", "… again at 8": beside a time, this is a
/// second wish.
bool nameMoment(const Words &words);
/// "Call mum after dinner": beside a mere day, this is its hour, which no clock tells.
bool nameOccasion(const Words &words);

/// "When they open", "pay it", "risponderle", "that one"
bool pointBack(const Words &words);

/// The same, or "that error", "the first one", "the wish list" after a talk about one
bool goOnFrom(const Words &task, const QString &talk);

} // namespace FreeWords
} // namespace vebo
