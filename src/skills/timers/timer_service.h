#pragma once

#include "base/clock.h"
#include "skills/timers/timer_book.h"

namespace vebo {

/// Tells when a timer or an alarm is due, also after the computer has slept, after Vebo was off and
/// after somebody has set the clock.
class TimerService {
public:
    std::function<void()> onChange; ///< the timers have changed
    std::function<void(const VeboTimer &)> onFire;

    explicit TimerService(Clock &clock);

    void start();
    const QList<VeboTimer> &timers() const { return book_.timers(); }
    bool isSaved() const { return book_.isSaved(); }

    /// Gives it with its number.
    VeboTimer add(const VeboTimer &timer);
    /// False when there was none.
    bool cancel(const std::function<bool(const VeboTimer &)> &isMeant);

private:
    void check();
    void followClock();
    void changed();

    Clock &clock_;
    TimerBook book_;
    QDateTime started_; ///< the moment of uptime 0 on the calendar's clock
    DelayedCall nextCheck_;
};

} // namespace vebo
