#pragma once

#include "brains/context_snapshot.h"
#include "brains/online/upper_brain.h"
#include "model/jobs/route_hints.h"

namespace vebo {

struct Services;

/// What brains are told of the user's situation with a request.
class BrainContext {
public:
    explicit BrainContext(Services &services)
        : services_(services) {}

    Situation situation(const RouteHints &hints = {}) const;

private:
    /// What others may have written of it, and of the request.
    QString toldByOthers(const RouteHints &hints) const;
    ContextSnapshot now() const;

    Services &services_;
};

} // namespace vebo
