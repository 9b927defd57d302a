/*
 * Puts dates, times and elapsed spans into Italian or English phrases. The Italian times share one
 * helper that joins article and hour, and its callers add a verb or a preposition in front.
 * Formats and locales are fixed here, so the system's settings change nothing.
 */
#include "language/calendar_formatting.h"

#include <QLocale>

namespace vebo::CalendarFormatting {

QString fullDay(QDate day, Language language) {
    return language == Language::italian
               ? QLocale(QLocale::Italian).toString(day, QStringLiteral("dddd d MMMM"))
               : QLocale(QLocale::English).toString(day, QStringLiteral("dddd, MMMM d"));
}

QString relativeDay(QDate day, QDate today, Language language) {
    if (day == today)
        return Text{"oggi", "today"}.in(language);
    if (day == today.addDays(1))
        return Text{"domani", "tomorrow"}.in(language);
    constexpr int aYear = 330; // in December, "January 5" is the next one
    // On December 20, January 5 is 16 days ahead and goes without its year; a day of last year
    // gets one, however near.
    const bool isOtherYear =
        day.year() != today.year() && (day < today || today.daysTo(day) > aYear);
    const QString year = Text{" %1", ", %1"}.in(language).arg(day.year());
    return fullDay(day, language) + (isOtherYear ? year : QString());
}

QString time(QTime time) {
    return time.toString(QStringLiteral("H:mm"));
}

/// "le 7:05", "l'1:30"
static QString withArticle(QTime hour) {
    // Only one o'clock elides the article; 13 keeps "le". The callers' "al" and "le 7:05" join
    // into "alle 7:05".
    return (hour.hour() == 1 ? "l'" : "le ") + time(hour);
}

// The parameter hides the function of the same name, hence the qualified calls.
QString at(QTime time, Language language) {
    return language == Language::italian ? "al" + withArticle(time)
                                         : "at " + CalendarFormatting::time(time);
}

QString italianOf(QTime time) {
    return "del" + withArticle(time);
}

QString itIs(QTime time, Language language) {
    if (language == Language::english)
        return "it's " + CalendarFormatting::time(time);
    if (time.hour() != 1)
        return "sono " + withArticle(time);
    return "è l'una" + (time.minute() ? " e " + QString::number(time.minute()) : QString());
}

QString ago(const QDateTime &moment, const QDateTime &now, Language language) {
    constexpr qint64 minute = 60, hour = 60 * minute, day = 24 * hour;
    const qint64 seconds = moment.secsTo(now);
    const auto count = [&](qint64 unit, const char *italianUnit, const char *englishUnit) {
        // Division cuts off: 90 seconds are 1 minute, 3,599 are 59.
        return QString::number(seconds / unit) + ' ' +
               (language == Language::italian ? italianUnit : englishUnit);
    };
    // A moment still to come gives a negative number and lands here too.
    if (seconds < 90)
        return Text{"adesso", "just now"}.in(language);
    if (seconds < hour)
        return count(minute, "min fa", "min ago");
    if (seconds < day)
        return count(hour, seconds < 2 * hour ? "ora fa" : "ore fa", "h ago");
    // By elapsed time, from 24 to 48 hours, not by the date.
    if (seconds < 2 * day)
        return Text{"ieri", "yesterday"}.in(language);
    return count(day, "giorni fa", "days ago");
}

} // namespace vebo::CalendarFormatting
