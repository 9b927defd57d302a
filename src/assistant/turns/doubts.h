#pragma once

#include "model/deeds/deed.h"
#include "model/jobs/route_hints.h"

namespace vebo {

struct Services;

/// What the user's own words say against a brain's call, if anything: it goes back to the brain
/// with that, once.
QString doubtAbout(const Deed &deed, const RouteHints &hints, const Services &services);

/// What there is already, when a brain makes a thing of that name for another request; empty when
/// there is nothing, or the user wants one more.
QString formerOf(const Deed &deed, const RouteHints &hints, const Services &services);

/// "Leave it in there", "don't set any alarm": a brain may take any words for a wish. Whoever names
/// an hour along with a "not" may want it after all.
bool isUnwanted(const Deed &deed, const QString &said, const QDateTime &now);

} // namespace vebo
