/*
 * Declares the look-up that gives a kind of permission its title.
 */
#pragma once

#include <QString>

#include "base/permission_kind.h"

namespace vebo {

QString title(PermissionKind kind);

} // namespace vebo
