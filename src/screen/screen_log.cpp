/*
 * Defines the category `vebo.screen`, which logs from info level up.
 */
#include "screen/screen_log.h"

namespace vebo {

Q_LOGGING_CATEGORY(screenLog, "vebo.screen", QtInfoMsg)

} // namespace vebo
