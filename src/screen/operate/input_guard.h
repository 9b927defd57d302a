#pragma once

#include "base/clock.h"
#include "platform/input_watch.h"

namespace vebo {

/// Notices, while it exists, that the user takes over: any key, click or turn of the wheel, and a
/// pointer that is moved on purpose.
class InputGuard {
public:
    InputGuard(Clock &clock, InputWatch &watch);
    InputGuard(const InputGuard &) = delete;
    InputGuard &operator=(const InputGuard &) = delete;

    /// What the user did last, since the guard was armed.
    const std::optional<UserInput> &trip() const { return trip_; }

    void rearm();
    /// The way that the pointer has come so far doesn't count; a trip stays.
    void forgetTravel() { since_.reset(); }

private:
    bool isTakeover(const UserInput &input);

    Clock &clock_;
    std::optional<milliseconds> since_;
    double moved_ = 0;
    std::optional<UserInput> trip_;
    std::shared_ptr<void> watching_;
};

} // namespace vebo
