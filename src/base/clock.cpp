/*
 * Provides the real clock and its delayed calls, and lets a coroutine wait on any clock. A delayed
 * call belongs to whoever holds it: destroying it stops its timer, and that is also how a pause is
 * given up.
 */
#include "base/clock.h"

#include <ctime>

#include <QTimer>

namespace vebo {

namespace {

class TimerCall : public PendingCall {
public:
    TimerCall(milliseconds delay, std::function<void()> call)
        : call_(std::move(call))
        , timer_(new QTimer) {
        timer_->setSingleShot(true);
        timer_->setTimerType(Qt::PreciseTimer);
        QObject::connect(timer_, &QTimer::timeout, timer_, [this] { ring(); });
        wait(delay);
    }
    ~TimerCall() override {
        timer_->stop();
        timer_->disconnect();
        timer_->deleteLater(); // the call itself may be what destroys us
    }

private:
    // Splits long delays into stretches: 60 h runs as 24 h, 24 h and 12 h, with the rest in left_.
    // A negative delay rings as soon as the event loop allows.
    void wait(milliseconds delay) {
        constexpr milliseconds longest = 24h; // QTimer counts milliseconds in an int
        left_ = std::max(delay, 0ms);
        const milliseconds now = std::min(left_, longest);
        left_ -= now;
        timer_->start(now);
    }
    void ring() {
        if (left_ > 0ms)
            return wait(left_);
        // Moved into a local variable first, because the call may destroy this object; no member
        // may be touched after it.
        const auto call = std::exchange(call_, nullptr);
        call();
    }

    std::function<void()> call_;
    QTimer *timer_;
    milliseconds left_ = 0ms;
};

} // namespace

Task<> Clock::pause(milliseconds delay) {
    const Completion<> over;
    // Must stay a named variable: a temporary would be destroyed at once, and the pause would
    // never end.
    const DelayedCall alarm = after(delay, [over] { over.complete(); });
    co_await over;
}

QDateTime SystemClock::now() const {
    return QDateTime::currentDateTime();
}

milliseconds SystemClock::uptime() const {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time); // the steady clock stands still during sleep
    return std::chrono::duration_cast<milliseconds>(std::chrono::seconds(time.tv_sec) +
                                                    std::chrono::nanoseconds(time.tv_nsec));
}

// The caller must keep the result until it rings.
DelayedCall SystemClock::after(milliseconds delay, std::function<void()> call) {
    return std::make_unique<TimerCall>(delay, std::move(call));
}

} // namespace vebo
