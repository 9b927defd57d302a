/*
 * Keeps the calendar as one iCalendar text file in the data folder and edits it as bytes. Reading
 * checks that the text parses but hands back the raw text. Writing reads it afresh, splices one
 * entry in, over or out, and saves the whole.
 */
#include "skills/calendar/own_calendar.h"

#include <QFileInfo>

#include "base/vebo_files.h"
#include "skills/calendar/calendar_reader.h"
#include "skills/calendar/calendar_text.h"

namespace vebo::OwnCalendar {

static QString path() {
    return VeboFiles::path("calendar.ics");
}

bool isAccessible() {
    const QFileInfo file(path());
    return file.exists() ? file.isReadable() && file.isWritable()
                         : QFileInfo(file.path()).isWritable();
}

Result<QByteArray> read() {
    QFile file(path());
    if (file.exists() && !file.open(QFile::ReadOnly))
        return failure(Error::Code::refused, file.errorString(), path());
    const QByteArray text = file.isOpen() ? file.readAll() : QByteArray();
    if (text.isEmpty())
        return "BEGIN:VCALENDAR\r\nVERSION:2.0\r\nPRODID:-//Vebo//EN\r\nEND:VCALENDAR\r\n";
    // Parsed only as a check: text that the reader rejects comes back as its error, never as
    // content.
    TRY(CalendarReader::of(text));
    return text;
}

Result<> write(const QString &id, const QByteArray &entry) {
    // Only a new entry, which has no id, moves an invalid file away; a change by id returns that
    // error from the read below.
    if (const auto old = read(); id.isEmpty() && !old && old.error().code == Error::Code::invalid)
        VeboFiles::setAside(path());
    QByteArray all = TRY(read());
    if (id.isEmpty())
        return VeboFiles::write(all.insert(all.lastIndexOf("END:VCALENDAR"), entry), path());
    QList<CalendarText::Entry> meant = CalendarText::entries(all);
    meant.removeIf([&](const CalendarText::Entry &one) { return one.id != id; });
    if (meant.isEmpty())
        return failure(Error::Code::notFound, {}, "no such entry in the file");
    // A repeated event has others for the days on which it is different: they go with it.
    if (!entry.isEmpty())
        meant = meant.first(1);
    // From the last to the first, since each start counts from the text as read: with entries at
    // 100 and 300, replacing 100 first would shift 300.
    for (auto one = meant.crbegin(); one != meant.crend(); ++one)
        all.replace(one->start, one->text.size(), entry);
    return VeboFiles::write(all, path());
}

void setAside() {
    // QFile::rename doesn't overwrite, so an earlier copy must go first.
    const QString kept = VeboFiles::path("calendar-taken-over.ics");
    QFile::remove(kept);
    QFile::rename(path(), kept);
}

} // namespace vebo::OwnCalendar
