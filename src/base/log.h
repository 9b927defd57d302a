#pragma once

#include <QLoggingCategory>

/// One category for each area, switched with QT_LOGGING_RULES="vebo.voice.debug=true". Those of a
/// single file stand there. What people say, type or copy, and keys, never go to the log.
namespace vebo {

// clang-format off
inline Q_LOGGING_CATEGORY(assistantLog, "vebo.assistant", QtInfoMsg)
inline Q_LOGGING_CATEGORY(brainLog, "vebo.brain", QtInfoMsg) ///< local brains
inline Q_LOGGING_CATEGORY(filesLog, "vebo.files", QtInfoMsg)
inline Q_LOGGING_CATEGORY(musicLog, "vebo.music", QtInfoMsg)
inline Q_LOGGING_CATEGORY(screenLog, "vebo.screen", QtInfoMsg)
inline Q_LOGGING_CATEGORY(upperLog, "vebo.upper", QtInfoMsg) ///< online brains
// clang-format on

} // namespace vebo
