#include "language/duration_words.h"

#include <algorithm>
#include <cmath>

namespace vebo::DurationWords {
namespace {

bool isDigit(QChar character) {
    return character >= u'0' && character <= u'9';
}

/// The digits that a word starts with.
QStringView leadingDigits(QStringView word) {
    return word.first(std::ranges::find_if_not(word, isDigit) - word.begin());
}

std::optional<double> decimal(QStringView word) {
    bool isNumber = false;
    const double value = word.toDouble(&isNumber);
    if (isNumber || std::isinf(value))
        return value;
    return {};
}

template <typename Value, size_t Size>
std::optional<Value> find(QStringView word, const V::Meaning<Value> (&table)[Size]) {
    for (const V::Meaning<Value> &entry : table) // of nearly every word of every request
        if (size_t(word.size()) == entry.phrase.size() &&
            word == QLatin1StringView(entry.phrase.data(), word.size()))
            return entry.value;
    return std::nullopt;
}

} // namespace

bool startsWithDigit(QStringView word) {
    return !word.isEmpty() && isDigit(word.front());
}

std::optional<double> number(QStringView word) {
    return startsWithDigit(word) ? decimal(word) : find(word, V::amounts);
}

std::optional<int> unitSeconds(QStringView word) {
    return find(word, V::secondsInUnit);
}

std::optional<double> gluedSeconds(QStringView word) {
    const QStringView digits = leadingDigits(word);
    const QStringView behind = word.sliced(digits.size());
    const QStringView unit = behind.first(std::ranges::find_if(behind, isDigit) - behind.begin());
    const QStringView rest = behind.sliced(unit.size());
    const bool isHours = unit == u"h";
    const int seconds = isHours                                             ? 3600
                        : unit == u"m" || unit == u"min" || unit == u"mins" ? 60
                        : unit == u"s" || unit == u"sec" || unit == u"secs" ? 1
                                                                            : 0;
    if (digits.isEmpty() || seconds == 0)
        return {};
    const double amount = decimal(digits).value_or(0) * seconds;
    if (rest.isEmpty() || (isHours && leadingDigits(rest) == rest)) // "2h30"
        return amount + decimal(rest).value_or(0) * 60;
    const auto less = gluedSeconds(rest); // "2h30m"
    return less && *less < seconds ? std::optional(amount + *less) : std::nullopt;
}

std::optional<Period> period(QStringView word) {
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

bool isUnreadAmount(QStringView word) {
    return !number(word) && !gluedSeconds(word) &&
           (startsWithDigit(word) || std::ranges::any_of(V::unreadAmounts, [&](V::Phrase start) {
                return word.startsWith(QLatin1StringView(QByteArrayView(start)));
            }));
}

bool isDurationWord(QStringView word) {
    return startsWithDigit(word) || number(word) || unitSeconds(word);
}

} // namespace vebo::DurationWords
