#pragma once

#include "platform/presence.h"

namespace vebo {

/// Says what the test has put into it.
struct FakePresence : Presence {
    milliseconds idle = 0ms;
    bool locked = false, dark = false;

    milliseconds sinceLastInput() const override { return idle; }
    bool isLocked() const override { return locked; }
    bool isDisplayAsleep() const override { return dark; }
};

} // namespace vebo
