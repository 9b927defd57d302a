#pragma once

#include "base/visible_text.h"
#include "model/jobs/permission_request.h"
#include "model/jobs/risk_classifier.h"

/// What an agent's request says, wherever it is shown or read out.
namespace vebo::RequestText {

/// The command, or the file with its whole path.
inline QString summary(const PermissionRequest &request) {
    const QString subject = RiskClassifier::subject(request);
    return visible(subject.endsWith('/' + request.summary) ? subject : request.summary);
}

/// All that would be allowed.
inline QString whole(const PermissionRequest &request) {
    if (request.plan)
        return visible(*request.plan);
    const QString what = summary(request);
    QStringList parts{what.isEmpty() ? request.toolName : request.toolName + ": " + what};
    if (request.detail)
        parts.append(visible(*request.detail));
    return parts.join('\n');
}

} // namespace vebo::RequestText
