#pragma once

#include <QDateTime>

#include "model/deeds/deed.h"

namespace vebo {

/// What the user is asked before a deed: all that will happen, in their language. Nothing for those
/// that only tell or show something.
QString questionFor(const Deed &deed, const QDateTime &now);

/// "The selected text"
QString nameOf(LookSource source);

} // namespace vebo
