#pragma once

#include <optional>

#include <QJsonObject>

#include "base/enum_names.h"

namespace vebo {

/// The arguments of a tool call, read as generously as language models need it: numbers may stand
/// in texts, and whatever makes no sense counts as missing.
class ToolArgs {
public:
    explicit ToolArgs(QJsonObject values)
        : values_(std::move(values)) {}
    /// No arguments at all when the text isn't a JSON object.
    explicit ToolArgs(const QString &json);

    QJsonValue value(const QString &name) const { return values_[name]; }

    /// Never empty, and without space around it.
    std::optional<QString> string(const QString &name) const;
    std::optional<int> integer(const QString &name) const;

    /// The value of that name, which must match exactly.
    template <typename Enum>
    std::optional<Enum> choice(const QString &name) const {
        return enumFromName<Enum>(string(name).value_or(QString()));
    }

private:
    QJsonObject values_;
};

} // namespace vebo
