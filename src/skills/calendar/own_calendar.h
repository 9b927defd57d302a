#pragma once

#include "base/error.h"

/// Vebo's own calendar, where the desktop has none. What else stands in its file stays as it is.
namespace vebo::OwnCalendar {

/// Whether it can be read and changed.
bool isAccessible();

/// What it holds now: the user may change it too.
Result<QByteArray> read();

/// See Calendars::write.
Result<> write(const QString &id, const QByteArray &entry);

/// Another calendar has all of it by now.
void setAside();

} // namespace vebo::OwnCalendar
