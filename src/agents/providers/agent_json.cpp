#include "agents/providers/agent_json.h"

#include <QJsonDocument>

namespace vebo::AgentJson {

QJsonObject object(const QString &line) {
    return QJsonDocument::fromJson(line.toUtf8()).object();
}

QString compact(const QJsonObject &object) {
    return QString::fromUtf8(QJsonDocument(object).toJson(QJsonDocument::Compact));
}

std::optional<QString> text(const QJsonValue &json) {
    return json.isString() ? std::optional(json.toString()) : std::nullopt;
}

JobUsage tokens(const QJsonValue &input, const QJsonValue &output) {
    constexpr qint64 most = 1'000'000'000'000;
    return {std::clamp<qint64>(input.toInteger(), 0, most),
            std::clamp<qint64>(output.toInteger(), 0, most)};
}

QString extractMessage(const QString &error) {
    const QJsonObject json = object(error);
    return json["error"]["message"].toString(json["message"].toString(error));
}

} // namespace vebo::AgentJson
