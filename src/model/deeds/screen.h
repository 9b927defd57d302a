#pragma once

#include <optional>

#include <QString>

#include "model/deeds/effect.h"
#include "model/deeds/reads.h"

/// What Vebo shows and does on the screen.
namespace vebo::deed {

/// Points at the control that the request asks for.
struct ShowMe {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::none;
    QString request;
    bool operator==(const ShowMe &) const = default;
};
/// Guides through a task step by step.
struct Walkthrough {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::none;
    QString task;
    bool operator==(const Walkthrough &) const = default;
};
/// Lets the computer-use agent act; without a task, on what was talked about.
struct AgentTask {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::lasting;
    std::optional<QString> task;
    bool operator==(const AgentTask &) const = default;
};
struct Draw {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::lasting;
    QString what;
    bool operator==(const Draw &) const = default;
};

} // namespace vebo::deed
