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

/// How far the user is with the questions of a request. Each answer leads to the next question;
/// what makes no sense for the current one changes nothing.
struct QuestionDraft {
    QList<AgentQuestion> questions;
    int index = 0;                      ///< of the question being answered
    QMap<QString, QStringList> answers; ///< by the questions' ids
    QSet<int> picked;                   ///< the options ticked so far, where several may be

    /// The question being answered, or null when all have their answer.
    const AgentQuestion *current() const;
    bool isComplete() const { return index >= questions.size(); }

    /// Answers with an option, or ticks it where several may be.
    void choose(int option);
    /// Answers with all these options where several may be, else with the first.
    void chooseAll(const QList<int> &options);
    /// Answers with the ticked options.
    void submit();
    /// Answers in the user's own words.
    void answer(const QString &text);

    bool operator==(const QuestionDraft &) const = default;

private:
    void store(const QStringList &answer);
};

/// One thing that an agent asks its user: an approval, questions, or a plan to accept.
struct PermissionRequest {
    QString id;
    QString toolName;
    QString summary;
    QString inputJSON = "{}";
    QString folder = {}; ///< in which the agent works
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
