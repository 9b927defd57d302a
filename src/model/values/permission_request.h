#pragma once

#include <optional>
#include <QList>
#include <QMap>
#include <QSet>
#include <QStringList>

namespace vebo {

/// A question that an agent asks its user.
struct AgentQuestion {
    struct Option {
        QString label;
        QString description;
        bool operator==(const Option &) const = default;
    };

    QString id; ///< the key of its answer
    QString header;
    QString question;
    QList<Option> options; ///< empty: the user writes the answer
    bool multiSelect = false;

    bool operator==(const AgentQuestion &) const = default;
};

/// How far the user is with the questions of a request.
struct QuestionDraft {
    QList<AgentQuestion> questions;
    int index = 0;                      ///< of the question being answered
    QMap<QString, QStringList> answers; ///< by the questions' ids
    QSet<int> picked;                   ///< the options ticked so far, where several may be

    bool operator==(const QuestionDraft &) const = default;
};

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

} // namespace vebo
