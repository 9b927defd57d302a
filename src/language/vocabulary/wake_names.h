#pragma once

#include "language/vocabulary/phrase.h"

namespace vebo::V {

/// The assistant's name and what speech recognition makes of it. They count as the name wherever
/// they stand, so none may be a word of either language.
inline constexpr Phrase wakeNames[] = {"vebo",  "vebbo", "veebo", "vehbo",
                                       "vebow", "vebou", "webo",  "weebo"};

} // namespace vebo::V
