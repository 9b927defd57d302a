#pragma once

#include "brains/context_snapshot.h"

namespace vebo {

/// What a request was about.
struct WorkedOn {
    std::optional<AITarget> agent = {};
    std::optional<QString> project = {};
    std::optional<QString> task = {}; ///< what the agent was told
};

/// What the user and Vebo did lately.
struct BrainMemory {
    std::optional<AITarget> focusAgent;  ///< worked with last
    std::optional<QString> focusProject; ///< worked on last
    QList<Exchange> exchanges;           ///< the newest 20, oldest first
    QMap<QString, QString> lastTaskByProject;

    void record(const Exchange &exchange, const WorkedOn &about);

    bool operator==(const BrainMemory &) const = default;

    static constexpr auto json =
        std::tuple(JsonMember{"focusAgent", &BrainMemory::focusAgent},
                   JsonMember{"focusProject", &BrainMemory::focusProject},
                   JsonMember{"exchanges", &BrainMemory::exchanges},
                   JsonMember{"lastTaskByProject", &BrainMemory::lastTaskByProject});
};

} // namespace vebo
