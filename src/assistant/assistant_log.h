/*
 * Gives includers one shared logging category, with debug messages off by default.
 */
#pragma once

#include <QLoggingCategory>

namespace vebo {

inline Q_LOGGING_CATEGORY(assistantLog, "vebo.assistant", QtInfoMsg)

} // namespace vebo
