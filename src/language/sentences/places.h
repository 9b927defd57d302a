#pragma once

#include <optional>

#include "language/words.h"

/// Names of places, which no list knows all.
namespace vebo::sentences {

/// Whether all words could belong to one: none speaks of a time or joins parts of a sentence.
bool isPlace(const Words &words);

/// Whether a time zone is called after it, in English: "London", but not "Leeds".
bool namesTimeZone(const Words &place);

bool isCountry(const Words &place);
bool isCountryOrState(const Words &place);

/// With a comma before its state or country, if that is named: "Miami, Florida".
std::optional<QString> cityNamed(const Words &place);

} // namespace vebo::sentences
