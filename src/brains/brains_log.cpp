/*
 * Defines two log categories, in which debug messages are off by default.
 */
#include "brains/brains_log.h"

namespace vebo {

Q_LOGGING_CATEGORY(brainLog, "vebo.brain", QtInfoMsg)
Q_LOGGING_CATEGORY(upperLog, "vebo.upper", QtInfoMsg)

} // namespace vebo
