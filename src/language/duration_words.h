#pragma once

#include <QString>

#include <optional>

#include "language/vocabulary/durations.h"
#include "language/words.h"

/// The words in which people say durations and clock times, in both languages at once.
/// Every function takes one normalized word.
namespace vebo::DurationWords {

enum class Period { am, pm, night };

/// "dieci", "ten", "10", "1.5"; infinite for more digits than any number can hold.
std::optional<double> number(QStringView word);

/// The seconds in one "minuto", "hour", "sec" …
std::optional<int> unitSeconds(QStringView word);

/// The seconds of amount and unit in one word: "10m", "90s", "2h30".
std::optional<double> gluedSeconds(QStringView word);

/// The part of the day that "sera", "tonight" or "7pm" speaks of.
std::optional<Period> period(QStringView word);

/// A number, a unit or both in one: no word of a timer's label.
bool isDurationWord(QStringView word);

bool startsWithDigit(QStringView word);
/// "un", "a": one, or just an article
inline bool isArticle(QStringView word) {
    return isOneOf(word, V::indefiniteArticles);
}
inline bool isAnd(QStringView word) {
    return word == u"e" || word == u"and";
}
inline bool isHalf(QStringView word) {
    return isOneOf(word, V::halves);
}
inline bool isQuarter(QStringView word) {
    return isOneOf(word, V::quarters);
}

} // namespace vebo::DurationWords
