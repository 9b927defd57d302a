#pragma once

#include "model/deeds/deed.h"

namespace vebo {

/// What a brain wants while it knows what others have written, or by an address that the user
/// hasn't named, may not be the user's wish.
namespace Consent {

/// What to ask before the deed, or nothing when it can be done at once. `hasRead` is what the brain
/// has read for this request, `utterance` the user's own words.
std::optional<QString> question(const Deed &deed, Reads hasRead, const QString &utterance);

} // namespace Consent
} // namespace vebo
