/*
 * Reads token counts and error messages from agents' JSON; an error with no message in either
 * known place comes back unchanged.
 */
#include "agents/providers/agent_json.h"

#include "base/json.h"

namespace vebo::AgentJson {

JobUsage tokens(const QJsonValue &input, const QJsonValue &output) {
    return {Json::count(input), Json::count(output)};
}

QString extractMessage(const QString &error) {
    const QJsonObject json = Json::object(error);
    return json["error"]["message"].toString(json["message"].toString(error));
}

} // namespace vebo::AgentJson
