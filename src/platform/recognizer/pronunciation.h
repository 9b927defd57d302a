#pragma once

#include <string>

namespace vebo {

/// The sounds of a word, known or guessed from its letters, as recognisers of English write them:
/// "K OW D EH K S".
std::string pronunciation(const std::string &word);

} // namespace vebo
