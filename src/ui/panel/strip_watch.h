#pragma once

#include <QWindow>

#include "base/clock.h"

namespace vebo {

/// Notices a pointer that rests on the strip, whose clicks are for the programs below.
class StripWatch {
public:
    StripWatch(const QWindow &window, Clock &clock, std::function<void()> onRest)
        : window_(window)
        , clock_(clock)
        , onRest_(std::move(onRest)) {}

    /// In points of the window; nowhere when empty.
    void watch(const QRect &strip);

private:
    Task<> look();
    Task<> feel();

    const QWindow &window_;
    Clock &clock_;
    std::function<void()> onRest_;
    QRect strip_;
    TaskSlot watching_;
};

} // namespace vebo
