#pragma once

#include <QLoggingCategory>

/// Never a key, a question or an answer.
namespace vebo {

inline Q_LOGGING_CATEGORY(brainLog, "vebo.brain", QtInfoMsg)     ///< local brains
    inline Q_LOGGING_CATEGORY(upperLog, "vebo.upper", QtInfoMsg) ///< online brains

} // namespace vebo
