/*
 * Converts single JSON values, the leaves that the templates of the header reach when they go
 * through structs, lists and maps. When a readJson() here returns false, its target still has its
 * old value, so defaults survive.
 */
#include "base/json_values.h"

#include "base/json.h"
#include "base/vebo_files.h"

namespace vebo {

// The old value serves as the default of toBool(), which returns it for any other type.
bool readJson(const QJsonValue &json, bool &value) {
    value = json.toBool(value);
    return json.isBool();
}

bool readJson(const QJsonValue &json, int &value) {
    value = json.toInt(value);
    return json.isDouble();
}

// A number out of range is still accepted, but clamped by count(): -3 is stored as 0.
bool readJson(const QJsonValue &json, qint64 &value) {
    value = json.isDouble() ? Json::count(json) : value;
    return json.isDouble();
}

bool readJson(const QJsonValue &json, double &value) {
    const bool fits =
        json.isDouble() && std::abs(json.toDouble()) <= INT_MAX; // it may become an int
    // A larger number counts as unreadable and isn't clamped, unlike a count.
    value = fits ? json.toDouble() : value;
    return fits;
}

bool readJson(const QJsonValue &json, QString &value) {
    value = json.toString(value);
    return json.isString();
}

bool readJson(const QJsonValue &json, QDateTime &value) {
    const QDateTime date = VeboFiles::toDate(json.toString());
    value = date.isValid() ? date : value;
    return date.isValid();
}

// fromString() gives the null id for what it can't parse, so a null id is taken as a failure.
bool readJson(const QJsonValue &json, QUuid &value) {
    const QUuid id = QUuid::fromString(json.toString());
    value = id.isNull() ? value : id;
    return !id.isNull();
}

QJsonValue toJson(const QDateTime &value) {
    return VeboFiles::fromDate(value);
}

QJsonValue toJson(const QUuid &value) {
    return value.toString(QUuid::WithoutBraces);
}

} // namespace vebo
