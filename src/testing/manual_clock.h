#pragma once

#include <map>

#include "base/clock.h"

namespace vebo {

/// A clock that stands still until the test moves it.
class ManualClock : public Clock {
public:
    explicit ManualClock(QDateTime now = QDateTime(QDate(2026, 3, 5), QTime(12, 0)))
        : start_(std::move(now)) {}

    QDateTime now() const override { return start_.addMSecs(uptime().count()); }
    milliseconds uptime() const override { return awake_ + slept_; }
    DelayedCall after(milliseconds delay, std::function<void()> call) override;

    /// Lets time pass; whatever falls due runs in its order, with all that follows from it.
    void advance(milliseconds time);

    /// Time passes while the computer sleeps.
    void sleep(milliseconds time) { slept_ += time; }

    /// Somebody corrects the calendar's time.
    void set(const QDateTime &now) { start_ = now.addMSecs(-uptime().count()); }

private:
    class Call;
    using Calls = std::multimap<milliseconds, std::function<void()>>;

    QDateTime start_;
    milliseconds awake_ = 0ms;
    milliseconds slept_ = 0ms;
    std::shared_ptr<Calls> calls_ = std::make_shared<Calls>();
};

} // namespace vebo
