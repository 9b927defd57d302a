#include "skills/timers/ringing.h"

namespace vebo {

Ringing::Ringing(AppModel &model, Clock &clock, std::function<void()> playRing)
    : model_(model)
    , clock_(clock)
    , playRing_(std::move(playRing)) {}

void Ringing::start() {
    model_.setAlarmRinging(true);
    ringing_.start(ring());
}

bool Ringing::stop() {
    if (!model_.alarmRinging())
        return false;
    ringing_.stop();
    model_.setAlarmRinging(false);
    return true;
}

Task<> Ringing::ring() {
    const milliseconds end = clock_.uptime() + 10min;
    while (clock_.uptime() < end) {
        // "Stop" must be heard, and so must what Vebo says.
        const bool isTalking = model_.isListening() || model_.speechCaption();
        if (!isTalking && !model_.stealth())
            playRing_();
        co_await clock_.pause(2s);
    }
    model_.setAlarmRinging(false);
}

} // namespace vebo
