#pragma once

#include <QLoggingCategory>

/// One category for each area, switched with QT_LOGGING_RULES="vebo.voice.debug=true".
/// What people say, type or copy, and keys, never go to the log.
namespace vebo {

inline Q_LOGGING_CATEGORY(filesLog, "vebo.files", QtInfoMsg)

} // namespace vebo
