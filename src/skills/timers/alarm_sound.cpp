/*
 * Makes a silent output audible for an alarm, and afterwards puts back only what it changed.
 */
#include "skills/timers/alarm_sound.h"

#include <utility>

#include "platform/output_volume.h"

namespace vebo {

void AlarmSound::begin() {
    // A second begin must not replace the state saved by the first.
    if (before_ || !volume_.isOff())
        return;
    constexpr double audible = 0.5;
    before_ = {.isMuted = volume_.isMuted()};
    volume_.setMuted(false);
    if (volume_.isOff()) {
        before_->volume = volume_.volume();
        volume_.setVolume(audible);
    }
}

void AlarmSound::end() {
    // Emptying it first makes a further end, such as the destructor's, do nothing.
    const auto before = std::exchange(before_, std::nullopt);
    if (!before || volume_.isOff())
        return;
    if (before->isMuted)
        volume_.setMuted(true);
    if (before->volume)
        volume_.setVolume(*before->volume);
}

} // namespace vebo
