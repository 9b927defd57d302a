#pragma once

#include <QDateTime>
#include <QList>

/// Events and reminders as iCalendar writes them. What isn't changed stays as it is, byte by byte.
namespace vebo::CalendarText {

/// Marks what Vebo has written, in its identifier.
inline constexpr char ownMark[] = "vebo-";

struct Entry {
    QString id;
    qsizetype start;
    QByteArray text;
};
/// All that stand in a calendar.
QList<Entry> entries(const QByteArray &calendar);

/// The entry with "NAME:value", in place of what it said under that name.
QByteArray with(const QByteArray &entry, const char *name, const QByteArray &value);

/// Whether both say the same of what it is about, whatever its time and its marks.
bool haveSameTexts(const QByteArray &one, const QByteArray &other);

QByteArray titled(const QByteArray &entry, const QString &title);

/// In UTC for other programs; else the time on the wall, wherever the user is.
enum class Zone { wall, utc };
QByteArray written(const QDateTime &moment, Zone zone);

} // namespace vebo::CalendarText
