/*
 * Watches the soonest timer in the book and hands over what is due through onFire. A change leads
 * to check(), which fires, then plans the next look. The callbacks must be set before start(),
 * which already calls onChange and may fire.
 */
#include "skills/timers/timer_service.h"

namespace vebo {

TimerService::TimerService(Clock &clock)
    : clock_(clock)
    , started_(clock.now().addMSecs(-clock.uptime().count())) {}

void TimerService::start() {
    onChange();
    check();
}

VeboTimer TimerService::add(const VeboTimer &timer) {
    // Must come before the new timer is in the book, or a clock change not yet noticed would shift
    // it as well.
    followClock();
    const VeboTimer added = book_.add(timer);
    changed();
    return added;
}

bool TimerService::cancel(const std::function<bool(const VeboTimer &)> &isMeant) {
    const bool wasThere = !book_.take(isMeant).isEmpty();
    if (wasThere)
        changed();
    return wasThere;
}

void TimerService::changed() {
    onChange();
    check();
}

void TimerService::check() {
    followClock();
    const QDateTime now = clock_.now();
    // They leave the book before onFire is called, so a handler may add timers or put the same one
    // back.
    const auto due = book_.take([&](const VeboTimer &timer) { return timer.fireDate <= now; });
    if (!due.isEmpty())
        onChange();
    for (const VeboTimer &timer : due)
        onFire(timer);

    // Delays stand still while the computer sleeps, so a long one is cut into short ones.
    nextCheck_.reset();
    if (!timers().isEmpty()) {
        const milliseconds left(now.msecsTo(timers().first().fireDate));
        nextCheck_ = clock_.after(std::min<milliseconds>(left, 5s), [this] { check(); });
    }
}

void TimerService::followClock() {
    const QDateTime started = clock_.now().addMSecs(-clock_.uptime().count());
    // Time that merely passes moves the calendar and the uptime alike and gives 0. A clock set one
    // hour ahead gives 3,600,000, and timers with a duration move along by that much.
    const qint64 forward = started_.msecsTo(started);
    started_ = started;
    if (timers().isEmpty() || std::abs(forward) < 1000) // the clock is only being adjusted
        return;
    book_.followClock(forward);
    onChange();
}

} // namespace vebo
