#include "model/jobs/request_text.h"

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

} // namespace vebo::RequestText
