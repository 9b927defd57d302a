#pragma once

#include <QStringList>

#include "model/jobs/permission_request.h"

namespace vebo {

/// What an edit of a package.json adds that runs by itself with the next installation, test or
/// release: "postinstall: node setup.js".
QStringList scriptsAddedBy(const PermissionRequest &request);

} // namespace vebo
