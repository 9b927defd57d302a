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

    /// Where the window is to take the pointer, as it can't be looked for.
    QRect inputArea() const { return asks_ ? strip_ : QRect(); }
    /// The pointer has come there.
    void entered();
    /// `inputArea()` has changed.
    std::function<void()> onChange = [] {};

private:
    Task<> look();
    Task<> ask();

    const QWindow &window_;
    Clock &clock_;
    std::function<void()> onRest_;
    QRect strip_;
    bool asks_ = false;
    bool wasThere_ = false;
    TaskSlot looking_;
};

} // namespace vebo
