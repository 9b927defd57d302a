#include "model/jobs/request_text.h"

#include <QRegularExpression>

#include "base/text.h"
#include "base/visible_text.h"
#include "model/jobs/risk_classifier.h"

namespace vebo::RequestText {

/// The request's own summary names a file by the end of its path, which doesn't tell where it lies.
QString summary(const PermissionRequest &request) {
    const QString subject = RiskClassifier::subject(request);
    return visible(subject.endsWith('/' + request.summary) ? subject : request.summary);
}

QString whole(const PermissionRequest &request) {
    if (request.plan)
        return visible(*request.plan);
    const QString what = summary(request);
    QStringList parts{what.isEmpty() ? request.toolName : request.toolName + ": " + what};
    if (request.detail)
        parts.append(visible(*request.detail));
    return parts.join('\n');
}

QString widerScope(const PermissionRequest &request) {
    static const QRegularExpression command(R"(^Bash\((.*)\)$)");
    if (!request.always)
        return {};
    if (request.always->kind == AlwaysScope::Kind::directories)
        return localized("l'accesso a ", "access to ") + visible(request.always->values.join(", "));
    if (request.always->kind != AlwaysScope::Kind::rules)
        return {};
    QStringList rules;
    for (const QString &rule : request.always->values) {
        const auto match = command.match(rule);
        const QString allowed = match.hasMatch() ? match.captured(1) : rule;
        if (allowed != request.summary)
            rules.append(visible(allowed));
    }
    return rules.join(", ");
}

} // namespace vebo::RequestText
