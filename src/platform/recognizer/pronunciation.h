#pragma once

#include <string>

#include "base/text.h"

namespace vebo {

/// Vebo's name as Italians, Americans and others say it.
inline constexpr const char *namePronunciations[] = {"V EH B OW", "V IY B OW", "V EY B OW"};

/// The sounds of a word, known or guessed from its letters, as recognisers of English write them:
/// "K OW D EH K S".
std::string pronunciation(const std::string &word, Language language = Language::english);

} // namespace vebo
