#pragma once

#include "base/clock.h"

namespace vebo {

struct Services;

/// Live answers without anybody who speaks. Each variable works by itself.
///
///     VEBO_STEALTH_FILE=talk.wav  after 3 seconds, is heard as if it came from a call
///     VEBO_STEALTH_SOURCE=room    or from the room
///     VEBO_VOICE_ENROLL=me.wav    is the user's voice, until Vebo ends; nothing of it is saved
///     VEBO_DETAILS_AT=12.5        presses the details key after so many seconds
class StealthHooks {
public:
    explicit StealthHooks(Services &services);

private:
    void enroll(const QString &file);
    void replay(const QString &file);

    Services &services_;
    DelayedCall replaying_, details_;
};

} // namespace vebo
