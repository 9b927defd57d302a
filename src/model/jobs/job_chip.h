#pragma once

#include <optional>
#include <QString>

#include "language/ai_target.h"

namespace vebo {

enum class JobState {
    queued,
    running,
    waiting, ///< for the user's answer
    done,
    stopped, ///< by the user
    failed,
};

constexpr bool isActive(JobState state) {
    return state <= JobState::waiting;
}

/// One coding job as the notch shows it.
struct JobChip {
    int id = 0;
    AITarget agent = AITarget::claudeCode;
    std::optional<QString> project;
    JobState state = JobState::queued;
    bool focused = false;
    bool external = false; ///< started outside Vebo and reported by the agent hooks

    bool operator==(const JobChip &) const = default;
};

} // namespace vebo
