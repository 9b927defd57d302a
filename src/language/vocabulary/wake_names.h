#pragma once

#include "language/vocabulary/phrase.h"

namespace vebo::V {

/// The assistant's name and what speech recognition makes of it. They count as the name wherever
/// they stand, so none may be a word of either language.
inline constexpr Phrase wakeNames[] = {"vebo",  "vebbo", "veebo", "vehbo",
                                       "vebow", "vebou", "webo",  "weebo"};

inline constexpr Phrase callPrefixes[] = {"ehi", "ei", "ciao", "hey", "hei", "hi", "ok", "okay"};
/// What recognisers also write for them.
inline constexpr Phrase softPrefixes[] = {"eh", "a", "ai", "i"};
/// What they write for breaths and the like, wherever these are heard and at the end alone.
inline constexpr Phrase breaths[] = {"huh", "uh", "hm", "hmm"};
inline constexpr Phrase breathsAtTheEnd[] = {"the"};

/// What they write for the name. Together with the words above, none may be how people begin an
/// ordinary sentence, as "ok devo" is.
inline constexpr Phrase softNames[] = {"bebo", "bevo", "bibo", "debbo", "debo",  "deebo",
                                       "evo",  "febo", "lebo", "nebo",  "tebow", "vebe",
                                       "vepo", "vevo", "vibo", "vivo"};

} // namespace vebo::V
