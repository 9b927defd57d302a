#include "skills/timers/timer_service.h"

namespace vebo {

TimerService::TimerService(Clock &clock)
    : clock_(clock)
    , started_(clock.now().addMSecs(-clock.uptime().count())) {}

void TimerService::start() {
    onChange();
    check();
}

VeboTimer TimerService::startTimer(int seconds, const std::optional<QString> &label,
                                   VeboTimer::Kind kind) {
    followClock();
    const VeboTimer timer{.kind = kind,
                          .label = label,
                          .fireDate = clock_.now().addSecs(seconds),
                          .duration = seconds};
    book_.add(timer);
    changed();
    return timer;
}

VeboTimer TimerService::setAlarm(const QDateTime &moment, const std::optional<QString> &label) {
    const VeboTimer alarm{.kind = VeboTimer::Kind::alarm, .label = label, .fireDate = moment};
    book_.add(alarm);
    changed();
    return alarm;
}

void TimerService::cancel(const std::function<bool(const VeboTimer &)> &isMeant) {
    if (!book_.take(isMeant).isEmpty())
        changed();
}

void TimerService::restore(const QList<VeboTimer> &cancelled) {
    for (const VeboTimer &timer : cancelled)
        book_.add(timer);
    changed();
}

void TimerService::changed() {
    onChange();
    check();
}

void TimerService::check() {
    followClock();
    const QDateTime now = clock_.now();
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
    const qint64 forward = started_.msecsTo(started);
    started_ = started;
    if (timers().isEmpty() || std::abs(forward) < 1000) // the clock is only being adjusted
        return;
    book_.followClock(forward);
    onChange();
}

} // namespace vebo
