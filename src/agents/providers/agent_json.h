#pragma once

#include <QJsonObject>

#include "model/jobs/ai_event.h"

/// The JSON in which agents talk, one object a line.
namespace vebo::AgentJson {

/// Empty when the line holds no object.
QJsonObject object(const QString &line);
/// Without spaces, and with sorted keys.
QString compact(const QJsonObject &object);

/// Absent for anything but a string.
std::optional<QString> text(const QJsonValue &json);

/// A count that is missing, or makes no sense, is 0.
JobUsage tokens(const QJsonValue &input, const QJsonValue &output);

/// Agents pass on their server's errors as they got them: of such JSON, this is the message alone.
QString extractMessage(const QString &error);

} // namespace vebo::AgentJson
