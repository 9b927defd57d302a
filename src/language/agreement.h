#pragma once

#include "language/words.h"

/// Whether words answer with yes or no, and say nothing else.
namespace vebo::Agreement {

/// "Sì dai fallo pure" and "yes allow it" agree to their end; "ok later" and "certo che no" don't.
bool agrees(const Words &words);
/// "Confermo, vai"
bool confirms(const Words &words);
/// "Yes, and always allow that"
bool agreesForGood(const Words &words);
/// Whether the words may allow something, whatever else they say.
bool mayAllow(const Words &words);
/// "Actually, allow it", "anzi sì, fallo": more than a yes, which may be for anything.
bool allowsAfterAll(const Words &words);
/// "ok no" and "no wait, don't do it" refuse; "don't delete the data" may be another order.
bool refuses(Words words);

} // namespace vebo::Agreement
