#pragma once

#include "brains/context_snapshot.h"
#include "brains/online/upper_brain.h"

namespace vebo {

struct Services;

/// What brains are told of the user's situation with a request.
class BrainContext {
public:
    explicit BrainContext(Services &services)
        : services_(services) {}

    Situation situation(const QString &request) const;
    /// Anybody may have written a song's name: only requests about music come with it.
    std::optional<QString> songFor(const QString &request) const;

private:
    ContextSnapshot now(const QString &request) const;

    Services &services_;
};

} // namespace vebo
