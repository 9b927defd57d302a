#pragma once

#include "base/clock.h"
#include "model/app_model.h"

namespace vebo {

/// The sound of a timer: every 2 seconds, until somebody stops it, for 10 minutes at most.
class Ringing {
public:
    Ringing(AppModel &model, Clock &clock, std::function<void()> playRing);

    void start();
    /// True when it rang.
    bool stop();

private:
    Task<> ring();

    AppModel &model_;
    Clock &clock_;
    std::function<void()> playRing_;
    TaskSlot ringing_;
};

} // namespace vebo
