#pragma once

#include "model/jobs/permission_request.h"

namespace vebo {

/// What makes a request destructive, such as "rm -r"; absent for an ordinary one.
using Risk = std::optional<QString>;

/// Tells the requests that can destroy something, and so need more than a quick yes.
namespace RiskClassifier {

Risk assess(const PermissionRequest &request);

/// The same for the commands and paths of a request.
Risk assess(const QString &subject);

/// What the agent wants to run or touch: its commands and paths, else the request's summary.
QString subject(const PermissionRequest &request);

} // namespace RiskClassifier

} // namespace vebo
