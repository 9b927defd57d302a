/*
 * Offers the category `screenLog` to the files that include this.
 */
#pragma once

#include <QLoggingCategory>

namespace vebo {

inline Q_LOGGING_CATEGORY(screenLog, "vebo.screen", QtInfoMsg)

} // namespace vebo
