#pragma once

#include "base/observable.h"
#include "language/ai_target.h"
#include "model/values/permission_request.h"

namespace vebo {

/// One run of an agent as the views see it.
class RunViewModel : public QObject {
    Q_OBJECT

public:
    enum class Status { running, done, failed };

private:
    VEBO_OBSERVABLE_AS(QString, Status, status, setStatus, Status::running)
    /// The request that waits for the user's answer.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<PermissionRequest>, permission, setPermission, {})
    /// How far the user is with its questions; absent before the first answer.
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QuestionDraft>, draft, setDraft, {})
    VEBO_OBSERVABLE(bool, unseen, setUnseen, true) ///< there is news that the user has not seen
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, sessionID, setSessionID, {})

public:
    RunViewModel(AITarget target, QString prompt, std::optional<QString> projectName);

    AITarget target() const { return target_; }
    const QString &prompt() const { return prompt_; }
    const std::optional<QString> &projectName() const { return projectName_; }

    /// The one that the user is answering, or null.
    const AgentQuestion *currentQuestion() const;

    /// "Codex · Orto"
    QString title() const;

    Q_SIGNAL void changed();

private:
    AITarget target_;
    QString prompt_;
    std::optional<QString> projectName_;
};

} // namespace vebo
