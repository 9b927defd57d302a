#pragma once

#include <QString>

#include <optional>

/// The words in which people say durations and clock times, in both languages at once.
/// Every function takes one normalized word.
namespace vebo::DurationWords {

enum class Period { am, pm, night };

/// The normal form. People say a time in a short text; a pasted page isn't searched to its end.
QString normalizedStart(QStringView text);

/// "dieci", "ten", "10", "1.5"; infinite for more digits than any number can hold.
std::optional<double> number(QStringView word);

/// The seconds in one "minuto", "hour", "sec" …
std::optional<int> unitSeconds(QStringView word);

/// The seconds of amount and unit in one word: "10m", "90s", "2h30".
std::optional<double> gluedSeconds(QStringView word);

/// The part of the day that "sera", "tonight" or "7pm" speaks of.
std::optional<Period> period(QStringView word);

/// An amount that people say but that isn't read here: "settanta", "hundred", "2hrs".
bool isUnreadAmount(QStringView word);

/// "giorni", "weeks": longer than what is read here.
bool isLongUnit(QStringView word);

/// A number, a unit or both in one: no word of a timer's label.
bool isDurationWord(QStringView word);

bool startsWithDigit(QStringView word);
bool isArticle(QStringView word);    ///< "un", "a": one, or just an article
bool isAnd(QStringView word);        ///< "e", "and"
bool isHalf(QStringView word);       ///< "mezza", "half"
bool isQuarter(QStringView word);    ///< "quarto", "quarters"
bool isConnector(QStringView word);  ///< stands between numbers and units without a meaning
bool isTimeMarker(QStringView word); ///< what follows is probably a clock time: "alle", "at"
bool isFromNow(QStringView word);    ///< what follows is probably a duration: "tra", "in"

} // namespace vebo::DurationWords
