/*
 * Reduces a model's answer to one clean line.
 */
#include "model/brain.h"

#include <QRegularExpression>

namespace vebo {

Task<std::optional<QString>> Brain::line(BrainQuestion question) {
    static const QRegularExpression lineBreak(R"(\R)");
    static const QRegularExpression around(R"(\A[\s"'`]+|[\s"'`]+\z)");
    // Only the first line counts, so an answer that breaks off later still serves.
    question.needsEnd = false;
    const auto answer = co_await ask(std::move(question));
    if (!answer)
        co_return std::nullopt;
    // An answer without lines gives an empty string here, hence nothing.
    const QString line = answer->text.split(lineBreak, Qt::SkipEmptyParts).value(0).remove(around);
    co_return line.isEmpty() ? std::nullopt : std::optional(line);
}

} // namespace vebo
