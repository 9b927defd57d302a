#pragma once

#include <optional>

#include "base/text.h"

namespace vebo {

/// In which language a sentence is, by its smallest words; nothing when they don't tell.
std::optional<Language> languageOf(const QString &sentence);

} // namespace vebo
