#include "language/day_phrase.h"

#include <algorithm>

#include <QLocale>
#include <QRegularExpression>

#include "base/text.h"
#include "language/duration_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/time.h"
#include "language/words.h"

namespace vebo::DayPhrase {
namespace {

constexpr auto anyCase =
    QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption;

/// "prossima domenica" is never today; a plain weekday may be.
QDate nextWeekday(QDate today, int weekday, bool isNext) {
    const int distance = (weekday - today.dayOfWeek() + 7) % 7;
    return today.addDays(isNext && distance == 0 ? 7 : distance);
}

std::optional<Days> weekendOf(bool isNext, QDate today) {
    const QDate sunday = nextWeekday(today, Qt::Sunday, false).addDays(isNext ? 7 : 0);
    return Days{std::max(today, sunday.addDays(-1)), sunday};
}

std::optional<Days> daysOf(std::string_view word, bool isNext, QDate today) {
    if (const int *distance = meaningOf(word, V::daysFromToday)) {
        const QDate day = today.addDays(*distance);
        return Days{day, day, isOneOf(word, V::afterNoon) ? QTime(18, 0) : QTime(0, 0)};
    }
    if (const int *weekday = meaningOf(word, V::weekdays)) {
        const QDate day = nextWeekday(today, *weekday, isNext);
        return Days{day, day};
    }
    if (isOneOf(word, V::weekWords)) {
        const QDate sunday = nextWeekday(today, Qt::Sunday, false);
        return isNext ? Days{sunday.addDays(1), sunday.addDays(7)} : Days{today, sunday};
    }
    return std::nullopt;
}

/// "gennaio|gen|January|Jan|…", from January on
const QStringList &monthNames() {
    static const QStringList names = [] {
        QStringList all;
        for (int month = 1; month <= 12; ++month) {
            QStringList ways;
            for (const QLocale::Language language : {QLocale::Italian, QLocale::English})
                for (const auto format : {QLocale::LongFormat, QLocale::ShortFormat})
                    ways += QLocale(language).standaloneMonthName(month, format);
            ways.removeAll("set"); // "set 5 minutes" is no day of September
            all += ways.join('|');
        }
        return all;
    }();
    return names;
}

int monthCalled(const QString &name) {
    const auto month = std::ranges::find_if(monthNames(), [&](const QString &names) {
        return names.split('|').contains(name, Qt::CaseInsensitive);
    });
    return int(month - monthNames().begin()) + 1;
}

/// "Il tre gennaio", "January twenty-third": who speaks says no digits.
QString withDigits(QString text) {
    static const QString month = '(' + monthNames().join('|') + ")\\b";
    static const QString day = R"((?:(twenty|thirty)[ -])?(\w+))";
    static const QRegularExpression spoken(
        "\\b" + day + R"((?=\s+(?:of\s+)?)" + month + R"()|\b)" + month + "\\s+\\K" + day, anyCase);
    QRegularExpressionMatch match;
    for (qsizetype at = 0; (match = spoken.match(text, at)).hasMatch();) {
        at = match.capturedEnd();
        const bool isBefore = match.hasCaptured(2);
        const QString tens = match.captured(isBefore ? 1 : 5).toLower();
        const QString word = TextNormalizer::normalize(match.captured(isBefore ? 2 : 6));
        const bool isNumber = // "tre gennaio", and not "at six may I …"
            isBefore && !DurationWords::isArticle(word) && match.captured(3).toLower() != "may";
        const int *const ordinal = meaningOf(word.toStdString(), V::dayOrdinals);
        const int number =
            ordinal ? *ordinal : int(isNumber ? DurationWords::number(word).value_or(0) : 0);
        if (number < 1 || number > 31)
            continue;
        const QString digits =
            QString::number(number + int(DurationWords::number(tens).value_or(0)));
        text.replace(match.capturedStart(), match.capturedLength(), digits);
        at = match.capturedStart() + digits.size();
    }
    return text;
}

/// "Il venti", "l'otto", "the twentieth", "the 20": a day of the month, unless it is that of a
/// thing: "the tenth floor". "The first" and "the 7" are things too, but for "on the first".
QString withDaysInDigits(QString text) {
    static const QRegularExpression spoken(
        R"((?:\b(?<it>il|al|dal)\s+|\bl(?:['’]|\s)(?=otto|undici)|)"
        R"((?<on>\b(?:by|from|on|since|till|until)\s+)?\bthe\s+)(?:(?<tens>twenty|thirty)[ -])?)"
        R"((?<day>\w+)(?=\s*(?:$|[,.;!?](?!\d))|\s+(?:a|about|al|all|alle|and|around|at|but|che|di|)"
        R"(e|for|ho|i|in|instead|invece|is|ma|mattina|o|or|per|please|pomeriggio|remind|ricordami|)"
        R"(sera|svegliami|that|to|verso|wake|we)\b))",
        anyCase);
    constexpr int ofThings = 5, ofHours = 12;
    QRegularExpressionMatch match;
    for (qsizetype at = 0; (match = spoken.match(text, at)).hasMatch();) {
        at = match.capturedEnd();
        const QString day = TextNormalizer::normalize(match.captured("day"));
        const QString tens = match.captured("tens").toLower();
        const int *const ordinal = meaningOf(day.toStdString(), V::dayOrdinals);
        const bool isCount = !DurationWords::isArticle(day) && day != "one";
        const double ones = ordinal   ? *ordinal
                            : isCount ? DurationWords::number(day).value_or(0)
                                      : 0;
        const int number = int(ones + DurationWords::number(tens).value_or(0));
        const bool isOfThing = match.captured().contains("the", Qt::CaseInsensitive) &&
                               !match.hasCaptured("on") && number <= (ordinal ? ofThings : ofHours);
        if (ones < 1 || number > 31 || isOfThing)
            continue;
        const QString digits = match.captured("on") + QString::number(number) + "th";
        text.replace(match.capturedStart(), match.capturedLength(), digits);
        at = match.capturedStart() + digits.size();
    }
    return text;
}

/// "Martedì a otto", "a week on Tuesday", "Tuesday week"
QString withDaysInAWeek(QString text, QDate today) {
    static const QString day = R"((oggi|domani|dopodomani|(?:lune|marte|mercole|giove|vener)d[iì]|)"
                               R"(sabato|domenica|today|tomorrow|\w{3,6}day))";
    static const QRegularExpression later(
        "\\b" + day + R"(\s+a\s+(?:otto|(quindici))(?=\s*(?:$|[,.;!?])|\s+(?!e\b|meno|in punto)))" +
            R"(|(?<!once )(?<!twice )\ba\s+week\s+(?:(?:from|on)\s+)?)" + day + "\\b|\\b" + day +
            R"(\s+week\b)",
        anyCase);
    QRegularExpressionMatch match;
    for (qsizetype at = 0; (match = later.match(text, at)).hasMatch();
         at = match.capturedStart() + 1) {
        const QString name = match.captured(1) + match.captured(3) + match.captured(4);
        const auto days = daysOf(TextNormalizer::normalize(name).toStdString(), false, today);
        if (days)
            text.replace(
                match.capturedStart(), match.capturedLength(),
                days->first.addDays(match.captured(2).isEmpty() ? 7 : 14).toString(Qt::ISODate));
    }
    return text;
}

/// Whether 3/1 is the third of January where the user lives.
bool isDayFirst() {
    const QLocale system = QLocale::system();
    return userLanguage() == Language::italian ||
           (system.language() == QLocale::English &&
            system.dateFormat(QLocale::ShortFormat).startsWith('d'));
}

/// Without a year it is the next one.
QDate nextDate(const QString &year, int month, int day, QDate today) {
    if (!year.isEmpty())
        return {year.toInt() + (year.size() == 2 ? 2000 : 0), month, day};
    const QDate date(today.year(), month, day);
    return date < today ? QDate(today.year() + 1, month, day) : date;
}

/// Puts the word for it in the place of one date.
bool markDate(QString &text, QDate today) {
    static const QString month = '(' + monthNames().join('|') + ")\\b\\.?";
    static const QRegularExpression yearFirst(
        R"((?<!\d)(\d{4})([-/.])(\d{1,2})\2(\d{1,2})(?!\d)T?)");
    static const QRegularExpression yearLast(
        R"((?<![\d/])(\d{1,2})(?:([-/.])(\d{1,2})\2(\d{4}|\d{2})|/(\d{1,2}))(?![\d/]))");
    static const QRegularExpression dayAndMonth(
        R"((?<!\d)(\d{1,2})(?:st|nd|rd|th|º|°)?\s+(?:of\s+|di\s+)?)" + month +
            R"((?:,?\s+(\d{4})\b)?)",
        anyCase);
    static const QRegularExpression monthAndDay(
        R"(\b)" + month + R"(\s+(\d{1,2})(?:st|nd|rd|th)?\b(?:,?\s+(\d{4})\b)?)", anyCase);
    static const QRegularExpression wholeMonth( // its first day: "2027-04", "in April"
        R"((?<!\d)(\d{4})-(\d{1,2})(?![-\d:])|\b)" + month + R"(\s+(\d{4})\b|^(?:in |a )?)" +
            month + '$',
        anyCase);
    static const QRegularExpression ordinal( // "the 5th", "spostalo al 5", "Thursday 12"
        R"((?:(?<!\d)(\d{1,2})(?:st|nd|rd|th)|\b(?:il|al|dal) (\d{1,2})|)"
        R"(\b((?:lune|marte|mercole|giove|vener)d[iì]|sabato|domenica|)"
        R"((?:mon|tues|wednes|thurs|fri|satur|sun)day) (\d{1,2}))\b)"
        R"((?!\s*(?:%|[:.]\d|[ap]\.?m\b|per ?cento|minut|second|or[ae]\b)))",
        anyCase);
    static const QRegularExpression fromToday( // "in two days", "fra una settimana"
        R"(\b(?:in|tra|fra)\s+(\w+)\s+(?:(day|giorn)|week|settiman)\w*)", anyCase);
    QRegularExpressionMatch match;
    const auto holds = [&](const QRegularExpression &form) {
        return (match = form.match(text)).hasMatch();
    };
    const auto number = [&](int group) { return match.captured(group).toInt(); };
    QDate date;
    QString weekday;
    if (const auto count =
            holds(fromToday) ? DurationWords::number(match.captured(1).toLower()) : std::nullopt) {
        date = today.addDays(qint64(*count) * (match.captured(2).isEmpty() ? 7 : 1));
    } else if (holds(yearFirst)) {
        date = QDate(number(1), number(3), number(4));
    } else if (holds(yearLast)) {
        const int first = number(1), second = number(3) + number(5);
        const bool isDay = second <= 12 && (first > 12 || isDayFirst());
        date = nextDate(match.captured(4), isDay ? second : first, isDay ? first : second, today);
    } else if (holds(dayAndMonth)) {
        date = nextDate(match.captured(3), monthCalled(match.captured(2)), number(1), today);
    } else if (holds(monthAndDay)) {
        date = nextDate(match.captured(3), monthCalled(match.captured(1)), number(2), today);
    } else if (holds(wholeMonth)) {
        const QString name = match.captured(3) + match.captured(5);
        date = nextDate(match.captured(1) + match.captured(4),
                        name.isEmpty() ? number(2) : monthCalled(name), 1, today);
    } else if (holds(ordinal)) {
        const int day = number(1) + number(2) + number(4);
        for (QDate first(today.year(), today.month(), 1);
             day >= 1 && day <= 31 && (!date.isValid() || date < today); first = first.addMonths(1))
            date = QDate(first.year(), first.month(), day); // the next month that has it
        weekday = match.captured(3);
        if (!weekday.isEmpty() &&
            daysOf(TextNormalizer::normalize(weekday).toStdString(), false, date)->first != date)
            return false; // an hour
    } else {
        return false;
    }
    const QString word = date.isValid() ? date.toString("yyyyMMdd") : "00000000";
    text.replace(match.capturedStart(), match.capturedLength(), weekday + " d" + word + ' ');
    return true;
}

} // namespace

QString withDates(QString text, QDate today) {
    static const QRegularExpression dayAfter(R"(\b(?:the )?day after tomorrow\b)", anyCase);
    text = withDaysInAWeek(text.replace(dayAfter, "dopodomani"), today);
    text = withDaysInDigits(withDigits(text));
    while (markDate(text, today))
        ;
    return text;
}

std::optional<QDate> dateOf(QStringView word) {
    return word.size() == 9 && word[0] == u'd' && word[1].isDigit()
               ? std::optional(QDate::fromString(word.sliced(1).toString(), "yyyyMMdd"))
               : std::nullopt;
}

std::optional<QTime> partOfDay(QStringView word) {
    static constexpr V::Meaning<int> parts[] = {
        {"pomeriggio", 12}, {"afternoon", 12}, {"sera", 18}, {"evening", 18}};
    const int *hour = meaningOf(word, parts);
    return hour ? std::optional(QTime(*hour, 0)) : std::nullopt;
}

std::optional<Days> parse(const QString &text, QDate today) {
    const Request request(withDates(text, today));
    const Words words = request.words();
    const bool isNext = words.containsAnyOf(V::nextWords);
    std::optional<Days> result;
    std::optional<QDate> date;
    const auto part = words.count() > 1 ? partOfDay(words.word(words.count() - 1)) : std::nullopt;
    for (int i = 0; i < words.count() - part.has_value(); ++i) {
        const int weekend = words.from(i).prefix(V::freeDays); // "fine settimana"
        if (isOneOf(words[i], V::thisWords) || isOneOf(words[i], V::nextWords))
            continue;
        if (const auto written = dateOf(words.word(i))) {
            if (!written->isValid() || (date && date != written))
                return std::nullopt;
            date = written;
            continue;
        }
        const auto days = weekend ? weekendOf(isNext, today) : daysOf(words[i], isNext, today);
        i += std::max(weekend - 1, 0);
        if (!days)
            return std::nullopt;
        // "sabato domenica" are two days
        result = result
                     ? Days{std::min(result->first, days->first),
                            std::max(result->last, days->last), std::min(result->from, days->from)}
                     : *days;
    }
    if (date && result && result->first.daysTo(*date) % 7 != 0) // "Thursday, 2026-12-29": a Tuesday
        return std::nullopt;
    if (date)
        result = Days{*date, *date, result ? result->from : QTime(0, 0)};
    else if (!result && !isNext) // "questa" is left of "questa sera", and no text means today too
        result = Days{today, today};
    if (result && part)
        result->from = *part;
    return result;
}

bool nameLaterDay(const QString &text, QDate today) {
    const Request read(withDates(text, today));
    for (int i = 0; i < read.words().count(); ++i) {
        const std::string_view word = read.words()[i];
        const auto date = dateOf(read.words().word(i));
        const int *const distance = meaningOf(word, V::daysFromToday);
        if ((date && *date > today) || (distance && *distance > 0) || meaningOf(word, V::weekdays))
            return true;
    }
    return false;
}

std::optional<QDate> onlyDay(const QString &request, QDate today) {
    constexpr V::Phrase toOthers[] = {"before", "after", "from",     "until",   "till",
                                      "prima",  "dopo",  "fino",     "dal",     "ogni",
                                      "every",  "next",  "prossimo", "prossima"};
    const Request read(withDates(request, today));
    QSet<QDate> days, dates;
    for (int i = 0; i < read.words().count(); ++i)
        if (const auto date = dateOf(read.words().word(i)))
            dates += *date;
        else if (const std::string_view word = read.words()[i];
                 meaningOf(word, V::weekdays) || meaningOf(word, V::daysFromToday))
            days += daysOf(word, false, today)->first;
    days.removeIf([&](QDate day) { // "Thursday the 12th"
        return std::ranges::any_of(dates, [&](QDate date) { return day.daysTo(date) % 7 == 0; });
    });
    days += dates;
    return days.size() == 1 && !read.words().containsAnyOf(toOthers) ? std::optional(*days.begin())
                                                                     : std::nullopt;
}

} // namespace vebo::DayPhrase
