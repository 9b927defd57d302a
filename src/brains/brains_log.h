#pragma once

#include <QLoggingCategory>

/// Never a key, a question or an answer.
namespace vebo {

Q_DECLARE_LOGGING_CATEGORY(brainLog) ///< local brains
Q_DECLARE_LOGGING_CATEGORY(upperLog) ///< online brains

} // namespace vebo
