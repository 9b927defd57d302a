/*
 * Defines the logging category of the assistant, which leaves out debug messages by default.
 */
#include "assistant/assistant_log.h"

namespace vebo {

Q_LOGGING_CATEGORY(assistantLog, "vebo.assistant", QtInfoMsg)

} // namespace vebo
