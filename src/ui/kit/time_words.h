#pragma once

#include <QDateTime>

#include "base/text.h"

/// Times that count while they are shown.
namespace vebo::TimeWords {

/// "5 min ago"
QString relative(const QDateTime &date, const QDateTime &now, Language language);

/// "4:59", "1:04:59"
QString length(qint64 seconds);

/// What is left until then, and "0:00" ever after.
QString countdown(const QDateTime &date, const QDateTime &now);

} // namespace vebo::TimeWords
