#pragma once

#include "assistant/turns/consent.h"
#include "assistant/turns/telling.h"

namespace vebo {

namespace Consent {

/// "The dentist is at four, and remind me the day before"
bool isBesideOther(const QString &said);

/// Whether they have named another day, hour or length.
bool contradicts(const QString &said, const Telling &deed, const QDateTime &now);

/// Whether the user wants it only later, at a time or after something, and it would be done now:
/// "turn the music off in ten minutes", "close it when it's finished". `question`: what would be.
bool isTooEarly(const Deed &deed, const QString &question, const Wish &wish);

/// "Delete, what does that mean" orders nothing.
bool onlyMentions(const QString &said);

/// Whether a deed that can be taken back may be what the user wants: some part of the request isn't
/// for another thing, as "play some jazz" is, and none speaks against it.
bool mayMean(const Telling &deed, const Wish &wish);

} // namespace Consent
} // namespace vebo
