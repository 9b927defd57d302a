#pragma once

#include "base/clock.h"
#include "base/task.h"

namespace vebo {

class Keyboard;

/// A menu that the guide has opened and left so for the user. It keeps all keys from others, so it
/// closes when the user calls Vebo.
class LeftMenu {
public:
    LeftMenu(Clock &clock, Keyboard &keyboard)
        : clock_(clock)
        , keyboard_(keyboard) {}

    /// To be called when a menu may have been opened.
    void watch();

private:
    Task<> close(std::function<void()> thenPress);

    Clock &clock_;
    Keyboard &keyboard_;
    std::shared_ptr<void> missedKeys_;
    TaskSlot closing_;
};

} // namespace vebo
