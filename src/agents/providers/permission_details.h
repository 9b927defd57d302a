#pragma once

#include <QJsonArray>
#include <QJsonObject>

#include "model/jobs/permission_request.h"

namespace vebo {

/// The text with the marker before each line, such as "- " for removed ones.
QString markLines(QString text, const QString &marker);

/// What a request of an agent says to its user.
namespace PermissionDetails {

/// `suggestions`: what the agent would change in its rules, so that it needs not ask again.
PermissionRequest claude(const QString &tool, const QJsonObject &input,
                         const QJsonArray &suggestions = {});

QList<AgentQuestion> codexQuestions(const QJsonObject &parameters);

} // namespace PermissionDetails

} // namespace vebo
