#pragma once

#include <functional>
#include <optional>

#include <QJsonObject>

namespace vebo {

/// A JSON object in the middle of what a language model wrote.
struct JsonInText {
    QJsonObject object;
    qsizetype start = 0; ///< with the brackets of a list that holds nothing else
    qsizetype length = 0;
};

/// The last JSON object of the text that passes the test. One inside another doesn't count.
std::optional<JsonInText> lastJsonObject(const QString &text,
                                         const std::function<bool(const QJsonObject &)> &test);

} // namespace vebo
