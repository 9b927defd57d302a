#pragma once

#include "model/jobs/permission_request.h"

namespace vebo {

/// What in a request may do harm, such as "rm -rf build"; absent where all of it is known to do
/// none.
using Risk = std::optional<QString>;

/// Tells the requests that need more than a quick yes.
namespace RiskClassifier {

Risk assess(const PermissionRequest &request);

/// The same for the text of a command.
Risk assess(const QString &command, const QString &folder = {});

/// What the agent wants to run or touch: its commands and paths, else the request's summary.
QString subject(const PermissionRequest &request);

} // namespace RiskClassifier

} // namespace vebo
