#pragma once

#include <QDateTime>
#include <QJsonArray>
#include <QJsonObject>
#include <QMap>
#include <QStringList>
#include <QUuid>

#include "base/enum_names.h"

/// How values stand in JSON files. readJson() leaves its target alone, and says so, when the JSON
/// holds something else.
namespace vebo {

using StringLists = QMap<QString, QStringList>;

template <typename Struct, typename Value>
struct JsonMember {
    const char *name;
    Value Struct::*place;
};

/// A struct that says which of its members stand there:
///
///     static constexpr auto json = std::tuple(JsonMember{"said", &Exchange::said}, …);
template <typename T>
concept JsonStruct = requires { T::json; };

bool readJson(const QJsonValue &json, bool &value);
bool readJson(const QJsonValue &json, int &value);
/// A count of something. None is so large that a sum would overflow.
bool readJson(const QJsonValue &json, qint64 &value);
bool readJson(const QJsonValue &json, double &value);
bool readJson(const QJsonValue &json, QString &value);
bool readJson(const QJsonValue &json, QDateTime &value);
bool readJson(const QJsonValue &json, QUuid &value);

QJsonValue toJson(const QDateTime &value);
QJsonValue toJson(const QUuid &value);

/// An enumeration, an optional value, a list, a map with texts as keys, or a struct.
template <typename T>
bool readJson(const QJsonValue &json, T &value) {
    T read{};
    bool isWhole = true;
    if constexpr (std::is_enum_v<T>) {
        const auto named = enumFromName<T>(json.toString());
        isWhole = named.has_value();
        read = named.value_or(read);
    } else if constexpr (JsonStruct<T>) {
        const auto readMember = [&](const auto &member) {
            return readJson(json[QLatin1StringView(member.name)], read.*member.place);
        };
        isWhole = std::apply([&](const auto &...all) { return (readMember(all) && ...); }, T::json);
    } else if constexpr (requires { read.reset(); }) {
        isWhole = json.isUndefined() || readJson(json, read.emplace());
    } else if constexpr (requires { read.emplaceBack(); }) {
        isWhole = json.isArray();
        for (const QJsonValue &one : json.toArray())
            isWhole = isWhole && readJson(one, read.emplaceBack());
    } else {
        isWhole = json.isObject();
        const QJsonObject object = json.toObject();
        for (auto one = object.begin(); one != object.end(); ++one)
            isWhole = isWhole && readJson(one.value(), read[one.key()]);
    }
    if (isWhole)
        value = read;
    return isWhole;
}

template <typename T>
QJsonValue toJson(const T &value) {
    if constexpr (std::is_enum_v<T>) {
        return enumName(value);
    } else if constexpr (JsonStruct<T>) {
        QJsonObject object;
        const auto add = [&](const auto &member) {
            object.insert(QLatin1StringView(member.name), toJson(value.*member.place));
        };
        std::apply([&](const auto &...all) { (add(all), ...); }, T::json);
        return object;
    } else if constexpr (requires { value.has_value(); }) {
        return value ? toJson(*value) : QJsonValue::Undefined; // and no member
    } else if constexpr (requires { value.keyBegin(); }) {
        QJsonObject object;
        for (auto one = value.begin(); one != value.end(); ++one)
            object[one.key()] = toJson(one.value());
        return object;
    } else if constexpr (requires(T list) { list.emplaceBack(); }) {
        QJsonArray array;
        for (const auto &one : value)
            array += toJson(one);
        return array;
    } else {
        return value;
    }
}

} // namespace vebo
