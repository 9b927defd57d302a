#pragma once

#include <optional>

#include "base/clock.h"

namespace vebo {

/// Whether to keep out of somebody's way: from the first sign of them until there has been none for
/// a while.
class MicPausePolicy {
public:
    explicit MicPausePolicy(milliseconds releaseDelay)
        : releaseDelay_(releaseDelay) {}

    /// The new answer when it has changed. Unless `enabled`, it is no.
    std::optional<bool> update(bool isBusy, bool enabled, milliseconds now) {
        if (isBusy)
            freeSince_.reset();
        else if (!freeSince_)
            freeSince_ = now;
        const bool pauses = enabled && (isBusy || (paused_ && now - *freeSince_ < releaseDelay_));
        return std::exchange(paused_, pauses) == pauses ? std::nullopt : std::optional(pauses);
    }

private:
    milliseconds releaseDelay_;
    std::optional<milliseconds> freeSince_;
    bool paused_ = false;
};

} // namespace vebo
