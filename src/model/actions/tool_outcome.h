#pragma once

#include <optional>
#include <QString>

namespace vebo {

/// What came of one action.
struct ToolOutcome {
    /// A short English note, never spoken; or, with a fallback, what the brain wanted to know.
    QString text;
    /// What is said when no brain is there to read an observation. Absent: the action is done.
    std::optional<QString> fallback;

    bool isObservation() const { return fallback.has_value(); }
    bool operator==(const ToolOutcome &) const = default;
};

} // namespace vebo
