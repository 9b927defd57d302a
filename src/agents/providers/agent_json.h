#pragma once

#include <QJsonValue>

#include "model/jobs/ai_event.h"

/// What the JSON of all agents has in common.
namespace vebo::AgentJson {

JobUsage tokens(const QJsonValue &input, const QJsonValue &output);

/// Agents pass on their server's errors as they got them: of such JSON, this is the message alone.
QString extractMessage(const QString &error);

} // namespace vebo::AgentJson
