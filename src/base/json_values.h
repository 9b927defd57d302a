#pragma once

#include <QDateTime>
#include <QJsonValue>
#include <QMap>
#include <QStringList>

#include "base/enum_names.h"

/// How single values stand in JSON files. readJson() leaves its target alone, and says so, when the
/// JSON holds something else.
namespace vebo {

using StringLists = QMap<QString, QStringList>;

bool readJson(const QJsonValue &json, bool &value);
bool readJson(const QJsonValue &json, int &value);
bool readJson(const QJsonValue &json, double &value);
bool readJson(const QJsonValue &json, QString &value);
bool readJson(const QJsonValue &json, QStringList &value);
bool readJson(const QJsonValue &json, StringLists &value);
/// Seconds since 1970; 0 stands for no date.
bool readJson(const QJsonValue &json, std::optional<QDateTime> &value);

QJsonValue toJson(const QStringList &value);
QJsonValue toJson(const StringLists &value);
QJsonValue toJson(const std::optional<QDateTime> &value);

template <typename Enum>
    requires std::is_enum_v<Enum>
bool readJson(const QJsonValue &json, Enum &value) {
    const auto named = enumFromName<Enum>(json.toString());
    value = named.value_or(value);
    return named.has_value();
}

template <typename T>
QJsonValue toJson(const T &value) {
    if constexpr (std::is_enum_v<T>)
        return enumName(value);
    else
        return value;
}

} // namespace vebo
