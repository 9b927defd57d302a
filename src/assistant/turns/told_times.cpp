/*
 * Checks whether the times in a request turn up in what was done and told. The constructor reads
 * that text once into three sets: plain numbers, weekdays from 1 to 7, and clock times as minutes
 * of the day. hold(), missingPartsIn() and holdLengthOf() then look up words in these sets and
 * change nothing. The sets keep no link between a number and its day, so a match means that it
 * stands somewhere in the text.
 */
#include "assistant/turns/told_times.h"

#include <QRegularExpression>

#include "language/day_phrase.h"
#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/durations.h"
#include "language/vocabulary/time.h"

namespace vebo {

namespace {

std::optional<int> numberIn(const QString &word) {
    // Six digits at most fit an int. The suffix is dropped, so "7pm" gives 7 and hold() compares
    // hours by twelve.
    static const QRegularExpression digits( // "7pm", "5th", and not "3b"
        "^(\\d{1,6})(?:[ap]m|st|nd|rd|th|h|m|mins?|s)?$");
    if (const auto match = digits.match(word); match.hasMatch())
        return match.captured(1).toInt();
    const auto number = DurationWords::number(word);
    return number && *number > 1 ? std::optional(int(*number)) : std::nullopt; // "another one"
}

/// And not in "the 26th"
std::optional<int> weekdayIn(const QString &word, QDate today) {
    // The word must not be empty, as its first character is read. A phrase for several days gives
    // nothing, and today counts only if the word is the name of a weekday.
    const auto days = DayPhrase::parse(word, today);
    return !word[0].isDigit() && days && days->first == days->last &&
                   (days->first != today || meaningOf(QStringView(word), V::weekdays))
               ? std::optional(days->first.dayOfWeek())
               : std::nullopt;
}

} // namespace

ToldTimes::ToldTimes(const QString &told, const QDateTime &now)
    : today_(now.date())
    , now_(now.time().hour() * 60 + now.time().minute()) {
    static const QRegularExpression clock(R"((\d\d?):(\d\d))");
    static const QRegularExpression field(R"("\w+":)"); // "due" is an Italian two
    for (const auto &match : clock.globalMatch(told))
        minutes_ += match.captured(1).toInt() * 60 + match.captured(2).toInt();
    static const QRegularExpression date(R"(\d{4}-\d\d-\d\d)");             // as a call has it
    static const QRegularExpression end(R"("(?:end|until)\w*": *"[^"]*")"); // is no day of its own
    for (const auto &match : date.globalMatch(QString(told).remove(end)))
        weekdays_ += QDate::fromString(match.captured(), Qt::ISODate).dayOfWeek();
    // Dates go before the words are split, or their year, month and day might count as numbers
    // that were told.
    for (const QString &word : TextNormalizer::words(QString(told).remove(date).remove(field))) {
        if (const auto number = numberIn(word))
            numbers_ += *number;
        if (const auto weekday = weekdayIn(word, today_))
            weekdays_ += *weekday;
    }
}

bool ToldTimes::isOne(const QString &word) {
    // Any fixed date does, because the result is only whether there is a weekday, not which.
    return numberIn(word) || weekdayIn(word, QDate(2000, 1, 1));
}

bool ToldTimes::hold(const QString &word) const {
    // A day is settled by the weekdays alone and isn't tried as a number.
    if (const auto weekday = weekdayIn(word, today_))
        return weekdays_.contains(*weekday);
    const auto number = numberIn(word);
    // Lengths may be told in seconds: "five" is found in 5, in 300 and in 18000.
    return !number || numbers_.contains(*number) || numbers_.contains(*number * 60) ||
           numbers_.contains(*number * 3600) ||
           std::ranges::any_of(minutes_, [&](int moment) { // "ten to six"
               // For 17:50, or 1070, "six" fits because (1070 + 29) / 60 is 18, and "ten" because
               // 60 - 50 is 10. The 29 moves on to the next hour from minute 31, so half past
               // still belongs to the hour before.
               return moment / 60 % 12 == *number % 12 || (moment + 29) / 60 % 12 == *number % 12 ||
                      60 - moment % 60 == *number;
           });
}

QStringList ToldTimes::missingPartsIn(const QStringList &words) const {
    constexpr int widest = 4; // hours on either side
    QStringList missing;
    for (const QString &word : words)
        if (const int *const hour = meaningOf(QStringView(word), V::hoursOfParts);
            hour && std::ranges::none_of(minutes_, [&](int moment) {
                // Whole hours are compared: for a part at 20, anything from 16:00 on is near
                // enough.
                return std::abs(moment / 60 - *hour) <= widest;
            }))
            missing += word;
    return missing;
}

bool ToldTimes::holdLengthOf(const QString &text) const {
    const QStringList words = TextNormalizer::words(text);
    const int seconds = DurationParser::seconds(text).value_or(0), minutes = seconds / 60;
    const QSet<int> moments = QSet<int>(minutes_) << now_;  // "in half an hour"
    // "Ten minutes" is 600 seconds and 10 * 60, so hold() can find the ten and this needn't.
    const auto isCounted = [seconds](const QString &word) { // and looked for as a number
        const int count = numberIn(word).value_or(0);
        return seconds == count || seconds == count * 60 || seconds == count * 3600;
    };
    // Less than a minute, or no length at all, holds. Else the length is told as a number or lies
    // between two moments, the present one included; over midnight 23:45 and 30 minutes give 1455
    // % 1440 = 15, which is 00:15.
    return minutes == 0 || std::ranges::any_of(words, isCounted) || numbers_.contains(minutes) ||
           numbers_.contains(seconds) || std::ranges::any_of(moments, [&](int moment) {
               return moments.contains((moment + minutes) % (24 * 60));
           });
}

} // namespace vebo
