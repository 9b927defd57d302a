#pragma once

#include <optional>

#include <QJsonObject>

/// JSON as other programs write it and want it.
namespace vebo::Json {

/// Empty when the line holds no object.
QJsonObject object(const QString &line);
/// In one line without spaces, and with sorted keys.
QString compact(const QJsonObject &object);

/// Absent for anything but a string.
std::optional<QString> text(const QJsonValue &json);
/// A count that is missing, or makes no sense, is 0. None is so large that a sum would overflow.
qint64 count(const QJsonValue &json);

} // namespace vebo::Json
