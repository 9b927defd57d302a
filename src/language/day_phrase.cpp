#include "language/day_phrase.h"

#include <algorithm>

#include <QRegularExpression>

#include "language/duration_parser.h"
#include "language/vocabulary/time.h"
#include "language/words.h"

namespace vebo::DayPhrase {
namespace {

/// "prossima domenica" is never today; a plain weekday may be.
QDate nextWeekday(QDate today, int weekday, bool isNext) {
    const int distance = (weekday - today.dayOfWeek() + 7) % 7;
    return today.addDays(isNext && distance == 0 ? 7 : distance);
}

std::optional<Days> daysOf(std::string_view word, bool isNext, QDate today) {
    if (const int *distance = meaningOf(word, V::daysFromToday)) {
        const QDate day = today.addDays(*distance);
        return Days{day, day, isOneOf(word, V::eveningWords) ? QTime(18, 0) : QTime(0, 0)};
    }
    if (const int *weekday = meaningOf(word, V::weekdays)) {
        const QDate day = nextWeekday(today, *weekday, isNext);
        return Days{day, day};
    }
    if (isOneOf(word, V::freeDays)) {
        const QDate sunday = nextWeekday(today, Qt::Sunday, false).addDays(isNext ? 7 : 0);
        return Days{std::max(today, sunday.addDays(-1)), sunday};
    }
    if (isOneOf(word, V::weekWords)) {
        const QDate sunday = nextWeekday(today, Qt::Sunday, false);
        return isNext ? Days{sunday.addDays(1), sunday.addDays(7)} : Days{today, sunday};
    }
    return std::nullopt;
}

} // namespace

std::optional<Days> parse(const QString &text, QDate today) {
    const QDate date = QDate::fromString(text.trimmed(), Qt::ISODate);
    if (date.isValid())
        return Days{date, date};

    const Request request(text);
    constexpr V::Phrase dayAfter[] = {"the day after", "day after"};
    if (const Words before = request.words().after(dayAfter)) {
        const auto days = parse(before.normalized(), today);
        return days ? std::optional(Days{days->last.addDays(1), days->last.addDays(1)}) : days;
    }
    const Words words = request.words();
    const bool isNext = words.containsAnyOf(V::nextWords);
    std::optional<Days> result;
    for (int i = 0; i < words.count(); ++i) {
        const bool isOfWeekend = i > 0 && isOneOf(words[i - 1], V::freeDays); // "fine settimana"
        if (isOneOf(words[i], V::thisWords) || isOneOf(words[i], V::nextWords) || isOfWeekend)
            continue;
        const auto days = daysOf(words[i], isNext, today);
        if (!days)
            return std::nullopt;
        // "sabato domenica" are two days
        result = result
                     ? Days{std::min(result->first, days->first),
                            std::max(result->last, days->last), std::min(result->from, days->from)}
                     : *days;
    }
    // Without a day, "questa" is left of "questa sera", and no text means today too.
    return result || isNext ? result : Days{today, today};
}

std::optional<QDateTime> moment(const QString &text, QDate today) {
    static const QRegularExpression shortHour(R"((?<=[T ])(?=\d:))");
    static const QRegularExpression dayAndTime(
        R"(\A(.*?)[\s,]*(?:\b(?:at|alle|ore)\s+)?(\d{1,2}(?:[:.]\d{2})?\s*(?:[ap]m)?)\s*\z)",
        QRegularExpression::CaseInsensitiveOption);
    const QString written = QString(text).trimmed().replace(shortHour, "0");
    const auto exact = QDateTime::fromString(written, Qt::ISODate);
    if (exact.isValid() && text.contains(':'))
        return exact.toLocalTime();
    const QDate day = QDate::fromString(written.left(10), Qt::ISODate);
    if (const QTime time = QTime::fromString(written.mid(11), Qt::ISODate);
        day.isValid() && time.isValid())
        return moment(day, time);
    const auto spoken = dayAndTime.match(text);
    const auto days = parse(spoken.captured(1), today);
    const auto time = DurationParser::clockTime(spoken.captured(2));
    if (!spoken.hasMatch() || !days || !time || QDate::fromString(text, Qt::ISODate).isValid())
        return std::nullopt;
    return moment(days->first, QTime(time->hour, time->minute));
}

QDateTime moment(QDate day, QTime time) {
    const QDateTime onTime(day, time);
    return onTime.isValid() ? onTime : QDateTime(day, time.addSecs(3600));
}

} // namespace vebo::DayPhrase
