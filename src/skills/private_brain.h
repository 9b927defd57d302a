#pragma once

#include "base/clock.h"
#include "base/error.h"
#include "model/providers/lane.h"

namespace vebo {

/// The online brains that keep no log of requests, and so may read what is the user's own.
class PrivateBrain {
public:
    virtual ~PrivateBrain() = default;

    struct Question {
        QString system;
        QString request;
        Lane lane = Lane::quick;
        int maxTokens = 1600;
        std::optional<milliseconds> timeout{}; ///< of each brain; absent: what suits the lane
    };

    /// Where there is no such brain nothing is sent. A failure has its sentence for the user.
    virtual Task<Result<QString>> ask(Question question) = 0;
};

} // namespace vebo
