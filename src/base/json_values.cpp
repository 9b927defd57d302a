#include "base/json_values.h"

#include <QJsonArray>
#include <QJsonObject>

namespace vebo {

bool readJson(const QJsonValue &json, bool &value) {
    value = json.toBool(value);
    return json.isBool();
}

bool readJson(const QJsonValue &json, int &value) {
    value = json.toInt(value);
    return json.isDouble();
}

bool readJson(const QJsonValue &json, double &value) {
    const bool fits =
        json.isDouble() && std::abs(json.toDouble()) <= INT_MAX; // it may become an int
    value = fits ? json.toDouble() : value;
    return fits;
}

bool readJson(const QJsonValue &json, QString &value) {
    value = json.toString(value);
    return json.isString();
}

bool readJson(const QJsonValue &json, QStringList &value) {
    if (!json.isArray())
        return false;
    QStringList texts;
    for (const QJsonValue &text : json.toArray())
        if (!readJson(text, texts.emplaceBack()))
            return false;
    value = texts;
    return true;
}

bool readJson(const QJsonValue &json, StringLists &value) {
    if (!json.isObject())
        return false;
    StringLists lists;
    const QJsonObject object = json.toObject();
    for (auto list = object.begin(); list != object.end(); ++list)
        if (!readJson(list.value(), lists[list.key()]))
            return false;
    value = lists;
    return true;
}

bool readJson(const QJsonValue &json, std::optional<QDateTime> &value) {
    constexpr double year9999 = 253e9;
    const double seconds = json.toDouble();
    value = seconds > 0 && seconds < year9999
                ? std::optional(QDateTime::fromMSecsSinceEpoch(qint64(seconds * 1000)))
                : std::nullopt;
    return json.isDouble();
}

QJsonValue toJson(const QStringList &value) {
    return QJsonArray::fromStringList(value);
}

QJsonValue toJson(const StringLists &value) {
    QJsonObject object;
    for (auto list = value.begin(); list != value.end(); ++list)
        object[list.key()] = toJson(list.value());
    return object;
}

QJsonValue toJson(const std::optional<QDateTime> &value) {
    return value ? double(value->toMSecsSinceEpoch()) / 1000 : 0;
}

} // namespace vebo
