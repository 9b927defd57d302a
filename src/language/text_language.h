#pragma once

#include <optional>

#include "base/text.h"

namespace vebo {

/// In which language a sentence is, by its smallest words; nothing when they don't tell.
std::optional<Language> languageOf(const QString &sentence);

/// How many of its words are such small ones of that language, from 0 to 1.
double shareOfSmallWords(const QString &sentence, Language language);

} // namespace vebo
