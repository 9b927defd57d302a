#include "skills/timers/ringing.h"

#include "model/state/everyday_state.h"
#include "model/state/stealth_state.h"
#include "model/state/voice_state.h"

namespace vebo {

Ringing::Ringing(AppModel &model, Clock &clock, std::function<void()> playRing,
                 std::function<bool()> hearsSomething)
    : model_(model)
    , clock_(clock)
    , playRing_(std::move(playRing))
    , hearsSomething_(std::move(hearsSomething)) {}

void Ringing::start() {
    model_.everyday().setAlarmRinging(true);
    ringing_.start(ring());
}

bool Ringing::stop() {
    if (!model_.everyday().alarmRinging())
        return false;
    ringing_.stop();
    model_.everyday().setAlarmRinging(false);
    return true;
}

Task<> Ringing::ring() {
    const milliseconds end = clock_.uptime() + 10min;
    while (clock_.uptime() < end) {
        // "Stop" must be heard, and so must what Vebo says.
        const bool isTalking = model_.voice().isListening() || model_.voice().speechCaption();
        if (!isTalking && !model_.stealth().isOn())
            playRing_();
        co_await clock_.pause(3s);
        for (int wait = 0; wait < 12 && hearsSomething_(); ++wait)
            co_await clock_.pause(250ms);
    }
    model_.everyday().setAlarmRinging(false);
}

} // namespace vebo
