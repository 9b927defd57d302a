#pragma once

#include <QString>

namespace vebo {

/// What a brain proposes to do with a request, in its own words.
struct BrainDecision {
    enum class Action { delegate, answer, clarify, status };

    Action action = Action::delegate;
    QString agent;
    QString project;
    QString session; ///< "new", "continue", the beginning of a session's identifier, or empty
    QString speech;  ///< what it would say aloud

    bool operator==(const BrainDecision &) const = default;
};

} // namespace vebo
