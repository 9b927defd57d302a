#pragma once

#include <QJsonObject>

#include "model/jobs/permission_request.h"

namespace vebo {

/// The text with the marker before each line, such as "- " for removed ones.
QString markLines(QString text, const QString &marker);

/// What a request of an agent says to its user.
namespace PermissionDetails {

PermissionRequest claude(const QString &tool, const QJsonObject &input, bool canBeAlways = false);

QList<AgentQuestion> codexQuestions(const QJsonObject &parameters);

} // namespace PermissionDetails

} // namespace vebo
