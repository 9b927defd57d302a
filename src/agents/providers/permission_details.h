#pragma once

#include <QJsonArray>
#include <QJsonObject>

#include "model/jobs/permission_request.h"

namespace vebo {

/// The text with the marker before each line, such as "- " for removed ones.
QString markLines(QString text, const QString &marker);

/// What a request of an agent says to its user.
struct PermissionDetails {
    QString summary;               ///< one line
    std::optional<QString> detail; ///< what the line leaves out
    QList<AgentQuestion> questions;
    std::optional<QString> plan;
    std::optional<QString> always; ///< see PermissionRequest

    static PermissionDetails claude(const QString &tool, const QJsonObject &input,
                                    bool canBeAlways = false);

    static QList<AgentQuestion> claudeQuestions(const QJsonValue &questions);
    static QList<AgentQuestion> codexQuestions(const QJsonObject &parameters);
};

} // namespace vebo
