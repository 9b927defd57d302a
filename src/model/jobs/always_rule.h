#pragma once

#include "model/jobs/permission_request.h"

namespace vebo {

/// What one of the agent's rules allows besides the request for which it is offered: "all pages of
/// example.org". Empty for a rule that allows just this; absent where no few words tell it.
std::optional<QString> allowedBesides(const QString &rule);

/// The same for what the user can allow for good.
QString allowedBesides(const PermissionRequest &request);

} // namespace vebo
