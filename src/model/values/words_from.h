#pragma once

namespace vebo {

/// How the user's words came to Vebo.
enum class WordsFrom { microphone, keyboard };

} // namespace vebo
