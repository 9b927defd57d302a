#pragma once

#include "language/deed_wish.h"
#include "model/jobs/route_hints.h"

namespace vebo {

/// Whether a request wants something done, as far as its words tell, and those of the offer that it
/// accepts.
DeedWish::Kind wishIn(const RouteHints &hints);

} // namespace vebo
