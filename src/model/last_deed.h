#pragma once

#include "base/clock.h"
#include "base/error.h"

namespace vebo {

/// What Vebo has just done for the user, for as long as "cancel that" takes it back. Whoever does
/// something that can be undone notes it here.
class LastDeed {
public:
    /// A failure has its sentence for the user. Empty when the deed can't be undone.
    using Undo = std::function<Task<Result<>>()>;

    explicit LastDeed(Clock &clock)
        : clock_(clock) {}

    void note(Undo undo) {
        ++count_;
        notedAt_ = clock_.uptime();
        undo_ = std::move(undo);
        forgetting_ = clock_.after(15s, [this] { forget(); });
    }
    void forget() {
        undo_ = {};
        forgetting_.reset();
    }
    /// How many have been noted so far.
    int count() const { return count_; }
    bool isFresh() const { return forgetting_ != nullptr; }
    milliseconds notedAt() const { return notedAt_; }
    /// Empty when there is nothing to take back.
    Undo take() {
        Undo undo = std::move(undo_);
        if (undo)
            forget();
        return undo;
    }

private:
    Clock &clock_;
    int count_ = 0;
    milliseconds notedAt_{};
    Undo undo_;
    DelayedCall forgetting_;
};

} // namespace vebo
