#pragma once

#include <QRect>

#include "base/clock.h"

namespace vebo {

/// Notices a pointer that rests on the strip, whose clicks are for the programs below. On Wayland,
/// where the notch's window would take them, that is hidden, and the strip is drawn here.
class StripWatch {
public:
    StripWatch(Clock &clock, std::function<void()> onRest)
        : clock_(clock)
        , onRest_(std::move(onRest)) {}

    /// In Qt's points on the screen; nowhere when empty.
    void watch(const QRect &strip);

private:
    Task<> look();
    Task<> feel();
    Task<> calm();
    Task<> askPlasma();
    Task<> callOnceCalm();

    Clock &clock_;
    std::function<void()> onRest_;
    QRect strip_;
    TaskSlot watching_;
};

} // namespace vebo
