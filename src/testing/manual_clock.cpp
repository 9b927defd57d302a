#include "testing/manual_clock.h"

#include <QCoreApplication>

namespace vebo {

class ManualClock::Call : public PendingCall {
public:
    Call(std::shared_ptr<Calls> calls, Calls::iterator call, std::shared_ptr<bool> due)
        : calls_(std::move(calls))
        , call_(call)
        , due_(std::move(due)) {}
    ~Call() override {
        if (*due_)
            calls_->erase(call_);
    }

private:
    std::shared_ptr<Calls> calls_;
    Calls::iterator call_;
    std::shared_ptr<bool> due_; ///< false once the call has been made
};

DelayedCall ManualClock::after(milliseconds delay, std::function<void()> call) {
    auto due = std::make_shared<bool>(true);
    const auto entry = calls_->emplace(awake_ + std::max(delay, 0ms), [due, call] {
        *due = false;
        call();
    });
    return std::make_unique<Call>(calls_, entry, due);
}

/// Runs what has been posted, and what that posts in its turn: one call doesn't do that.
static void settle() {
    constexpr int longestChain = 10;
    for (int call = 0; call < longestChain; ++call)
        QCoreApplication::sendPostedEvents();
}

void ManualClock::advance(milliseconds time) {
    const milliseconds end = awake_ + time;
    settle();
    while (!calls_->empty() && calls_->begin()->first <= end) {
        const auto next = calls_->extract(calls_->begin());
        awake_ = std::max(awake_, next.key());
        next.mapped()();
        settle();
    }
    awake_ = end;
}

} // namespace vebo
