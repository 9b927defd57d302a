/*
 * Defines the logging category for files; by default debug messages are dropped.
 */
#include "base/log.h"

namespace vebo {

Q_LOGGING_CATEGORY(filesLog, "vebo.files", QtInfoMsg)

} // namespace vebo
