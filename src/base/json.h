#pragma once

#include <algorithm>
#include <optional>

#include <QJsonDocument>
#include <QJsonObject>

/// JSON as other programs write it and want it.
namespace vebo::Json {

/// Empty when the line holds no object.
inline QJsonObject object(const QString &line) {
    return QJsonDocument::fromJson(line.toUtf8()).object();
}
/// In one line without spaces, and with sorted keys.
inline QString compact(const QJsonObject &object) {
    return QString::fromUtf8(QJsonDocument(object).toJson(QJsonDocument::Compact));
}

/// Absent for anything but a string.
inline std::optional<QString> text(const QJsonValue &json) {
    return json.isString() ? std::optional(json.toString()) : std::nullopt;
}
/// Absent for an empty one, too.
inline std::optional<QString> filled(const QJsonValue &json) {
    return json.toString().isEmpty() ? std::nullopt : text(json);
}
/// A count that is missing, or makes no sense, is 0. None is so large that a sum would overflow.
inline qint64 count(const QJsonValue &json) {
    return std::clamp<qint64>(json.toInteger(), 0, 1'000'000'000'000);
}

} // namespace vebo::Json
