#pragma once

#include "model/deeds/deed.h"

namespace vebo {

/// What a brain wants may not be the user's wish: it knows what others have written, or nobody has
/// chosen that brain.
namespace Consent {

/// What to ask before the deed, or nothing when it can be done at once. `said` is the user's own
/// words, for this request and the one that it completes.
std::optional<QString> question(const Deed &deed, bool mayBeMisled, const QString &said);

/// What a brain starts is told in any case, whatever it has said itself.
bool isAlwaysTold(const Deed &deed);

} // namespace Consent
} // namespace vebo
