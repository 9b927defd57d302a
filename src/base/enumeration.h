#pragma once

#include <QStringList>

#include "base/text.h"

namespace vebo {

/// "one, two and three"
QString enumeration(QStringList parts, Language language, const Text &last = {" e ", " and "});

} // namespace vebo
