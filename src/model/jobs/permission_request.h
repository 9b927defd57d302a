#pragma once

#include <optional>

#include "model/jobs/question_draft.h"

namespace vebo {

/// What "always allow" would grant.
struct AlwaysScope {
    enum class Kind { rules, mode, directories, session };

    Kind kind = Kind::session;
    QStringList values; ///< the rules, the folders, or the one mode

    bool operator==(const AlwaysScope &) const = default;
};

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
    std::optional<AlwaysScope> always;
    std::optional<QString> suggestionsJSON;

    bool operator==(const PermissionRequest &) const = default;
};

/// What the user answers.
struct PermissionReply {
    enum class Kind {
        answers,
        allow,
        allowAlways, ///< grants also what the request's scope says
        deny,
    };

    Kind kind = Kind::deny;
    QMap<QString, QStringList> answers; ///< by the questions' ids

    bool operator==(const PermissionReply &) const = default;
};

} // namespace vebo
