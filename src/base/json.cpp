/*
 * Turns lines into JSON objects and back, and reads single values with a fallback for those of
 * another type.
 */
#include "base/json.h"

#include <algorithm>

#include <QJsonDocument>

namespace vebo::Json {

// A line that can't be parsed gives a null document, whose object() is empty.
QJsonObject object(const QString &line) {
    return QJsonDocument::fromJson(line.toUtf8()).object();
}

QString compact(const QJsonObject &object) {
    return QString::fromUtf8(QJsonDocument(object).toJson(QJsonDocument::Compact));
}

std::optional<QString> text(const QJsonValue &json) {
    return json.isString() ? std::optional(json.toString()) : std::nullopt;
}

// -5 becomes 0, and so does a string, through the default of toInteger().
qint64 count(const QJsonValue &json) {
    return std::clamp<qint64>(json.toInteger(), 0, 1'000'000'000'000);
}

} // namespace vebo::Json
