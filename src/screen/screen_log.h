#pragma once

#include <QLoggingCategory>

namespace vebo {

Q_DECLARE_LOGGING_CATEGORY(screenLog)

} // namespace vebo
