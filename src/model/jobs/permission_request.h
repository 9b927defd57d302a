#pragma once

#include <optional>

#include "model/jobs/question_draft.h"

namespace vebo {

/// One thing that an agent asks its user: an approval, questions, or a plan to accept.
struct PermissionRequest {
    QString id;
    QString toolName;
    QString summary;
    QString inputJSON = "{}";
    /// Set when the run is over already: allowing it starts another one with this rule.
    std::optional<QString> retryRule;
    std::optional<QString> detail;
    QList<AgentQuestion> questions;
    std::optional<QString> plan;
    /// With it the user can always allow exactly this: the agent's rule for it, or an empty text
    /// where the agent remembers that by itself until its session ends.
    std::optional<QString> always;

    bool operator==(const PermissionRequest &) const = default;
};

/// What the user answers.
struct PermissionReply {
    enum class Kind {
        answers,
        allow,
        allowAlways, ///< now, and whenever exactly this is asked
        deny,
    };

    Kind kind = Kind::deny;
    QMap<QString, QStringList> answers; ///< by the questions' ids
    QString instead = {};               ///< of a denial: what the user has said to do

    bool operator==(const PermissionReply &) const = default;
};

} // namespace vebo
