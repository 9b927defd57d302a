#include "language/said_time.h"

#include <QRegularExpression>

#include "language/clause.h"
#include "language/day_phrase.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/text_normalizer.h"

namespace vebo::SaidTime {

static bool isNumber(const QString &word) {
    return DurationWords::startsWithDigit(word) ||
           (DurationWords::number(word) && !DurationWords::isArticle(word));
}

static QList<int> numbersIn(const QString &said) {
    static const QRegularExpression digits("^\\d{1,4}"); // "7pm"
    QList<int> numbers;
    for (const QString &word : TextNormalizer::words(said))
        if (isNumber(word))
            numbers += DurationWords::startsWithDigit(word) ? digits.match(word).captured().toInt()
                                                            : int(*DurationWords::number(word));
    return numbers;
}

static std::optional<int> lengthIn(QString said) {
    return DurationParser::seconds(said.remove("more ")); // "ten more minutes"
}

bool isOther(const QString &said, const When &when, QDate today) {
    const auto day = DayPhrase::onlyDay(said, today);
    if (day && when.day && day->daysTo(*when.day) % 7 != 0) // on a Friday, "friday" may be the next
        return true;
    constexpr V::Phrase beforeHours[] = {"alle", "at", "by", "entro", "past", "to"};
    const QStringList words = TextNormalizer::words(said);
    bool namesHour = false;
    for (qsizetype place = 1; place < words.size(); ++place)
        namesHour |= isOneOf(QStringView(words[place - 1]), beforeHours) && isNumber(words[place]);
    return namesHour && when.time && !lengthIn(said) &&
           std::ranges::none_of(numbersIn(said), [&](int hour) { // "a quarter to seven"
               const int own = when.time->hour() + (when.time->minute() >= 30 ? 1 : 0);
               return hour % 12 == when.time->hour() % 12 || hour % 12 == own % 12;
           });
}

bool isOther(const QString &said, int seconds) {
    const auto isLengthOf = [seconds](QStringView part) { // "50 minutes, and the chicken 1h20"
        return lengthIn(part.toString()) == seconds;
    };
    return lengthIn(said) && !isSaid(said, seconds) &&
           std::ranges::none_of(Clause::cut(said), isLengthOf);
}

bool isSaid(const QString &said, int seconds) {
    const int length = lengthIn(said).value_or(0);
    return length == seconds || std::ranges::any_of(numbersIn(said), [&](int count) {
               return seconds == count || seconds == 60 * count || seconds == 3600 * count ||
                      seconds == length - 60 * count;
           });
}

} // namespace vebo::SaidTime
