#pragma once

#include "assistant/turns/consent.h"
#include "assistant/turns/telling.h"

namespace vebo {

class OwnWords;

namespace Consent {

/// Whether a deed that nobody else has ordered may be what the user wants: "cancel my appointment",
/// "half an hour later", and not "play some jazz" or "I look forward to the dinner".
bool mayMean(const Telling &deed, Effect effect, const Wish &wish);

/// Whether a part of the request speaks of another kind of thing, has a verb for something else, or
/// is what another call is for.
bool isForOther(const Clause &clause, const Telling &deed, const Wish &wish);

/// Whether they have named another day, hour or length.
bool contradicts(const QString &said, const Telling &deed, const QDateTime &now);

/// Others' numbers, addresses and sums may be a cheat's. They are only for whoever asks for them.
bool knowsDetailsIn(const QString &text, const OwnWords &own);

} // namespace Consent
} // namespace vebo
