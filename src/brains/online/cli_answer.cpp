#include "brains/online/cli_answer.h"

#include <QJsonDocument>
#include <QJsonObject>

namespace vebo {

namespace {

using Kind = CLIAnswer::Kind;

bool containsAny(const QString &text, const QStringList &markers) {
    return std::ranges::any_of(
        markers, [&](const QString &marker) { return text.contains(marker, Qt::CaseInsensitive); });
}

/// What keeps the program from answering, or `otherwise`.
CLIAnswer problem(const QString &text, const CLIBrainSpec &spec, const CLIAnswer &otherwise) {
    if (containsAny(text, spec.signedOutMarkers))
        return {Kind::signedOut, {}};
    if (containsAny(text, spec.limitMarkers))
        return {Kind::limitReached, {}};
    return otherwise;
}

} // namespace

CLIAnswer CLIAnswer::read(const QString &output, const CLIBrainSpec &spec) {
    const QString text = output.trimmed();
    if (text.isEmpty())
        return {};
    const QJsonDocument json = QJsonDocument::fromJson(text.toUtf8());
    if (spec.jsonAnswerKey.isEmpty() || !json.isObject())
        return problem(text, spec, {Kind::answered, text});

    const QString answer = json[spec.jsonAnswerKey].toString();
    const QString status = json["status"].toString("success");
    if (!answer.isEmpty() && status.compare("success", Qt::CaseInsensitive) == 0)
        return {Kind::answered, answer};
    return problem(text, spec, {});
}

} // namespace vebo
