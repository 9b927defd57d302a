#pragma once

#include <QDateTime>

/// Times that count while they are shown.
namespace vebo::TimeWords {

/// "4:59", "1:04:59"
QString length(qint64 seconds);

/// What is left until then, and "0:00" ever after.
QString countdown(const QDateTime &date, const QDateTime &now);

} // namespace vebo::TimeWords
