#include "brains/tools/tool_args.h"

#include <algorithm>
#include <limits>

#include <QRegularExpression>

#include "base/json.h"

namespace vebo {

namespace {

/// Models write numbers that no integer can hold.
template <typename Number>
int clamped(Number number) {
    using Limits = std::numeric_limits<int>;
    return int(std::clamp(number, Number(Limits::min()), Number(Limits::max())));
}

} // namespace

ToolArgs::ToolArgs(const QString &json)
    : values_(Json::object(json)) {}

std::optional<QString> ToolArgs::string(const QString &name) const {
    const QJsonValue value = values_[name];
    if (value.isDouble())
        return value.toVariant().toString();
    const QString text = value.toString().trimmed();
    return text.isEmpty() ? std::nullopt : std::optional(text);
}

std::optional<int> ToolArgs::integer(const QString &name) const {
    static const QRegularExpression whole(R"(\A[ \t]*([+-]?[0-9]+)[ \t]*\z)");
    const QJsonValue value = values_[name];
    if (value.isDouble())
        return clamped(value.toDouble());
    bool ok = false;
    const qint64 number = whole.match(value.toString()).captured(1).toLongLong(&ok);
    return ok ? std::optional(clamped(number)) : std::nullopt;
}

} // namespace vebo
