/*
 * Finds, compares and edits the entries of an iCalendar text in place, with patterns and a walk
 * over lines rather than a full parser, so bytes that no edit touches come out as they went in.
 * Entries are cut out with their offset and raw text, and a property is replaced by rebuilding
 * that text line by line. Long lines may be folded, so matching works on unfolded copies while the
 * raw text keeps its folds.
 */
#include "skills/calendar/calendar_text.h"

#include <QRegularExpression>

namespace vebo::CalendarText {

static const QRegularExpression &folds() {
    static const QRegularExpression folds(R"(\r?\n[ \t])");
    return folds;
}

QList<Entry> entries(const QByteArray &calendar) {
    // The back-reference ends an entry at the END of its own kind, so the END of an alarm inside
    // it doesn't close it.
    static const QRegularExpression entry(
        R"((?ms)^BEGIN:(VTODO|VEVENT)\r?\n.*?^END:\1(?:\r?\n|\z))");
    static const QRegularExpression id(R"((?m)^UID(?:;[^:\n]*)?:(.*?)\r?$)");
    QList<Entry> all;
    const QString text = QString::fromLatin1(calendar); // each byte is a character
    for (auto found = entry.globalMatch(text); found.hasNext();) {
        const auto one = found.next();
        const QString unfolded = one.captured().remove(folds());
        // Latin-1 keeps one character per byte, so the start is a byte offset into the calendar;
        // the identifier alone is decoded as UTF-8.
        all += {QString::fromUtf8(id.match(unfolded).captured(1).toLatin1()), one.capturedStart(),
                one.captured().toLatin1()};
    }
    return all;
}

QByteArray with(const QByteArray &entry, const char *name, const QByteArray &value) {
    QByteArray result;
    int depth = 0;
    bool isLeftOut = false;
    for (qsizetype start = 0; start < entry.size();) {
        const qsizetype lineFeed = entry.indexOf('\n', start);
        const qsizetype end = lineFeed < 0 ? entry.size() : lineFeed + 1;
        const QByteArray line = entry.sliced(start, end - start);
        start = end;
        // A folded line shares the fate of the line it continues, or the tail of a removed value
        // would stay behind.
        if (!line.startsWith(' ') && !line.startsWith('\t')) // else it goes on with the last one
            isLeftOut = depth == 1 && (line.startsWith(QByteArray(name) + ':') ||
                                       line.startsWith(QByteArray(name) + ';'));
        if (!isLeftOut)
            result += line;
        if (line.startsWith("END:"))
            --depth; // an alarm has properties of the same names
        // The new property goes right after the entry's own BEGIN line. An empty value adds
        // nothing, so the old property is just removed.
        if (line.startsWith("BEGIN:") && ++depth == 1 && !value.isEmpty())
            result += QByteArray(name) + ':' + value + "\r\n";
    }
    return result;
}

bool haveSameTexts(const QByteArray &one, const QByteArray &other) {
    const auto textsOf = [](const QByteArray &entry) {
        static const QRegularExpression text(
            R"((?m)^(SUMMARY|DESCRIPTION|LOCATION|ATTENDEE|ATTACH|URL)\b.*?\r?$)");
        QStringList texts;
        for (const auto &found : text.globalMatch(QString(entry).remove(folds())))
            texts += found.captured().trimmed();
        // Sorted, so that the same properties in another order still compare equal.
        texts.sort();
        return texts;
    };
    return textsOf(one) == textsOf(other);
}

QByteArray titled(const QByteArray &entry, const QString &title) {
    static const QRegularExpression special(R"(([\\;,]))");
    // Line breaks are escaped last, or the backslash of their own escape would be doubled. "Milk,
    // eggs" becomes "Milk\, eggs".
    return with(entry, "SUMMARY",
                QString(title).replace(special, R"(\\1)").replace('\n', R"(\n)").toUtf8());
}

QByteArray written(const QDateTime &moment, Zone zone) {
    return zone == Zone::utc ? moment.toUTC().toString("yyyyMMdd'T'HHmmss'Z'").toLatin1()
                             : moment.toString("yyyyMMdd'T'HHmmss").toLatin1();
}

} // namespace vebo::CalendarText
