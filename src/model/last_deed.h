#pragma once

#include "base/clock.h"
#include "base/error.h"

namespace vebo {

/// What Vebo has just done for the user, for as long as "cancel that" takes it back. Whoever does
/// something that can be undone notes it here.
class LastDeed {
public:
    /// A failure has its sentence for the user.
    using Undo = std::function<Task<Result<>>()>;

    explicit LastDeed(Clock &clock)
        : clock_(clock) {}

    void note(Undo undo) {
        undo_ = std::move(undo);
        forgetting_ = clock_.after(15s, [this] { undo_ = {}; });
    }
    /// Empty when there is nothing to take back.
    Undo take() { return std::exchange(undo_, {}); }

private:
    Clock &clock_;
    Undo undo_;
    DelayedCall forgetting_;
};

} // namespace vebo
