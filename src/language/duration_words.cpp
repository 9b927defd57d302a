/*
 * Turns one normalized word into a number, a length in seconds or a part of the day. A word that
 * starts with a digit is parsed, others are looked up in the vocabulary tables, and Italian
 * compounds such as "ventidue" are put together from tens and ones. gluedSeconds splits its word
 * into digits, unit and rest, and calls itself for a rest that has a unit of its own. No state is
 * kept between calls.
 */
#include "language/duration_words.h"

#include <algorithm>
#include <cmath>

namespace vebo::DurationWords {

static bool isDigit(QChar character) {
    return character >= u'0' && character <= u'9';
}

/// The digits that a word starts with.
static QStringView leadingDigits(QStringView word) {
    return word.first(std::ranges::find_if_not(word, isDigit) - word.begin());
}

static std::optional<double> decimal(QStringView word) {
    bool isNumber = false;
    const double value = word.toDouble(&isNumber);
    if (isNumber || std::isinf(value))
        return value;
    return {};
}

template <typename Value, size_t Size>
static std::optional<Value> find(QStringView word, const V::Meaning<Value> (&table)[Size]) {
    for (const V::Meaning<Value> &entry : table) // of nearly every word of every request
        if (size_t(word.size()) == entry.phrase.size() &&
            word == QLatin1StringView(entry.phrase.data(), word.size()))
            return entry.value;
    return std::nullopt;
}

bool startsWithDigit(QStringView word) {
    return !word.isEmpty() && isDigit(word.front());
}

std::optional<double> number(QStringView word) {
    if (startsWithDigit(word))
        return decimal(word);
    if (!word.contains(u"nt")) // as nearly every word of every request
        return find(word, V::amounts);
    for (const auto &[name, tens] : V::italianTens) {
        const QLatin1StringView start(name.data(), qsizetype(name.size()) - 1);
        if (!word.startsWith(start))
            continue;
        // The last vowel of the ten may be missing: "ventidue" leaves "due" behind the "i", but
        // "ventuno" leaves "uno" right behind "vent".
        const QStringView ones =
            word.sliced(start.size() + (word.size() > start.size() &&
                                        word[start.size()] == QLatin1Char(name.back())));
        const auto more = find(ones, V::amounts);
        return ones.isEmpty()       ? std::optional(tens)
               : more && *more < 10 ? std::optional(tens + *more)
                                    : std::nullopt;
    }
    // Words like "twenty" contain "nt" too, but begin with no Italian ten.
    return find(word, V::amounts);
}

std::optional<int> unitSeconds(QStringView word) {
    return find(word, V::secondsInUnit);
}

std::optional<double> gluedSeconds(QStringView word) {
    const QStringView digits = leadingDigits(word);
    const QStringView behind = word.sliced(digits.size());
    const QStringView unit = behind.first(std::ranges::find_if(behind, isDigit) - behind.begin());
    const QStringView rest = behind.sliced(unit.size());
    const int seconds = unit == u"m" ? 60 : unitSeconds(unit).value_or(0);
    if (digits.isEmpty() || seconds == 0)
        return {};
    const double amount = decimal(digits).value_or(0) * seconds;
    // Bare digits behind hours are minutes: "2h30" gives 2 * 3600 + 30 * 60 = 9000.
    if (rest.isEmpty() || (seconds == 3600 && leadingDigits(rest) == rest)) // "2h30"
        return amount + decimal(rest).value_or(0) * 60;
    const auto less = gluedSeconds(rest); // "2h30m"
    // The rest must be less than one of the unit before it, so "1h90m" is refused: 5400 is not
    // below 3600.
    return less && *less < seconds ? std::optional(amount + *less) : std::nullopt;
}

std::optional<Period> period(QStringView word) {
    // The minimum keeps last() within a word of a single digit.
    const QStringView name =
        startsWithDigit(word) ? word.last(std::min<qsizetype>(word.size(), 2)) : word;
    if (startsWithDigit(word) && name != u"am" && name != u"pm")
        return {};
    if (isOneOf(name, V::beforeNoon))
        return Period::am;
    if (isOneOf(name, V::afterNoon))
        return Period::pm;
    return isOneOf(name, V::atNight) ? std::optional(Period::night) : std::nullopt;
}

bool isDurationWord(QStringView word) {
    return startsWithDigit(word) || number(word) || unitSeconds(word);
}

} // namespace vebo::DurationWords
