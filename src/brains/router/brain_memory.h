#pragma once

#include "base/json_values.h"
#include "language/ai_target.h"

namespace vebo {

/// What the user and an agent worked on last, also before the last start.
struct BrainMemory {
    std::optional<AITarget> focusAgent;
    std::optional<QString> focusProject;

    bool operator==(const BrainMemory &) const = default;

    static constexpr auto json = std::tuple(JsonMember{"focusAgent", &BrainMemory::focusAgent},
                                            JsonMember{"focusProject", &BrainMemory::focusProject});
};

} // namespace vebo
