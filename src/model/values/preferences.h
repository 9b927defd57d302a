#pragma once

/// The closed sets that the user chooses from.
namespace vebo {

/// Which replies are spoken: all, those of the brains only, none.
enum class SpokenReplies { all, ai, off };

/// Free online models first, or always the best one.
enum class BrainMode { saver, pro };

enum class MascotKind { vebo, scintilla, mochi, classic };

} // namespace vebo
