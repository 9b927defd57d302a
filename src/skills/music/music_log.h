/*
 * Names the log category for music, which reports from info level upwards.
 */
#pragma once

#include <QLoggingCategory>

namespace vebo {

inline Q_LOGGING_CATEGORY(musicLog, "vebo.music", QtInfoMsg)

} // namespace vebo
