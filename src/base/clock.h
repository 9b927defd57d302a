#pragma once

#include <chrono>
#include <functional>
#include <memory>

#include <QDateTime>

#include "base/completion.h"

namespace vebo {

using namespace std::chrono_literals;
using std::chrono::milliseconds;

/// A call that is to come. Destroying it cancels the call.
class PendingCall {
public:
    virtual ~PendingCall() = default;
};
using DelayedCall = std::unique_ptr<PendingCall>;

/// Whoever asks for the time gets its clock handed in, so that a test can move it.
class Clock {
public:
    virtual ~Clock() = default;

    virtual QDateTime now() const = 0;       ///< the calendar's time; the user may set it
    virtual milliseconds uptime() const = 0; ///< only ever grows, also while the computer sleeps

    /// The caller must keep what it gets. The delay doesn't go on while the computer sleeps.
    [[nodiscard]] virtual DelayedCall after(milliseconds delay, std::function<void()> call) = 0;

    Task<> pause(milliseconds delay);
};

class SystemClock : public Clock {
public:
    QDateTime now() const override;
    milliseconds uptime() const override;
    [[nodiscard]] DelayedCall after(milliseconds delay, std::function<void()> call) override;
};

/// What `work` gives, or nothing when it takes longer than `limit`; then it is ended.
template <typename T>
Task<std::optional<T>> withTimeLimit(Clock &clock, milliseconds limit, Task<T> work) {
    const Completion<std::optional<T>> end;
    const DelayedCall timeOut = clock.after(limit, [end] { end.complete(std::nullopt); });
    const TaskSlot slot(complete(end, std::move(work)));
    co_return co_await end;
}

} // namespace vebo
