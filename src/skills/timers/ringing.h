#pragma once

#include "base/clock.h"
#include "model/app_model.h"

namespace vebo {

/// The sound of a timer: every 3 seconds, until somebody stops it, for 10 minutes at most. In
/// between, "Hey Vebo" must be heard: while the microphone hears something, the next ring waits.
class Ringing {
public:
    Ringing(AppModel &model, Clock &clock, std::function<void()> playRing,
            std::function<bool()> hearsSomething);

    void start();
    /// True when it rang.
    bool stop();

private:
    Task<> ring();

    AppModel &model_;
    Clock &clock_;
    std::function<void()> playRing_;
    std::function<bool()> hearsSomething_;
    TaskSlot ringing_;
};

} // namespace vebo
