#pragma once

#include <QJsonValue>

#include "base/json.h"
#include "model/jobs/ai_event.h"

/// What the JSON of all agents has in common.
namespace vebo::AgentJson {

inline JobUsage tokens(const QJsonValue &input, const QJsonValue &output) {
    return {Json::count(input), Json::count(output)};
}

/// Agents pass on their server's errors as they got them: of such JSON, this is the message alone.
inline QString extractMessage(const QString &error) {
    const QJsonObject json = Json::object(error);
    return json["error"]["message"].toString(json["message"].toString(error));
}

} // namespace vebo::AgentJson
