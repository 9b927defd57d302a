#pragma once

#include "model/jobs/permission_request.h"

/// What an agent's request says, wherever it is shown or read out.
namespace vebo::RequestText {

/// The command, or the file with its whole path.
QString summary(const PermissionRequest &request);

/// All that would be allowed.
QString whole(const PermissionRequest &request);

} // namespace vebo::RequestText
