#include "language/duration_words.h"

#include "language/word_table.h"

#include <algorithm>
#include <cmath>

namespace vebo::DurationWords {
namespace {

constexpr WordRow<double> numberRows[] = {
    {1, u"un uno una a an one"},
    {2, u"due two"},
    {3, u"tre three"},
    {4, u"quattro four"},
    {5, u"cinque five"},
    {6, u"sei six"},
    {7, u"sette seven"},
    {8, u"otto eight"},
    {9, u"nove nine"},
    {10, u"dieci ten"},
    {11, u"undici eleven"},
    {12, u"dodici twelve"},
    {13, u"tredici thirteen"},
    {14, u"quattordici fourteen"},
    {15, u"quindici fifteen"},
    {16, u"sedici sixteen"},
    {17, u"diciassette seventeen"},
    {18, u"diciotto eighteen"},
    {19, u"diciannove nineteen"},
    {20, u"venti twenty"},
    {21, u"ventuno ventun"},
    {22, u"ventidue"},
    {23, u"ventitre"},
    {24, u"ventiquattro"},
    {25, u"venticinque"},
    {26, u"ventisei"},
    {27, u"ventisette"},
    {28, u"ventotto"},
    {29, u"ventinove"},
    {30, u"trenta thirty"},
    {31, u"trentuno trentun"},
    {32, u"trentadue"},
    {33, u"trentatre"},
    {34, u"trentaquattro"},
    {35, u"trentacinque"},
    {36, u"trentasei"},
    {37, u"trentasette"},
    {38, u"trentotto"},
    {39, u"trentanove"},
    {40, u"quaranta forty"},
    {41, u"quarantuno quarantun"},
    {42, u"quarantadue"},
    {43, u"quarantatre"},
    {44, u"quarantaquattro"},
    {45, u"quarantacinque"},
    {46, u"quarantasei"},
    {47, u"quarantasette"},
    {48, u"quarantotto"},
    {49, u"quarantanove"},
    {50, u"cinquanta fifty"},
    {51, u"cinquantuno cinquantun"},
    {52, u"cinquantadue"},
    {53, u"cinquantatre"},
    {54, u"cinquantaquattro"},
    {55, u"cinquantacinque"},
    {56, u"cinquantasei"},
    {57, u"cinquantasette"},
    {58, u"cinquantotto"},
    {59, u"cinquantanove"},
    {60, u"sessanta sixty"},
    {90, u"novanta ninety"},
    {100, u"cento"},
};

/// Beginnings of the numbers that are missing above, and "un'ora meno un quarto". Reading around
/// them would give a wrong duration, so they make the whole text unreadable.
constexpr QStringView unreadAmounts[] = {
    u"sessant",   u"settant",      u"ottant",      u"novant",   u"cento",      u"duecento",
    u"trecento",  u"quattrocento", u"cinquecento", u"seicento", u"settecento", u"ottocento",
    u"novecento", u"seventy",      u"eighty",      u"hundred",  u"thousand",   u"meno"};

constexpr WordRow<int> unitRows[] = {
    {1, u"secondo secondi sec secs second seconds s"},
    {60, u"minuto minuti min mins minute minutes"},
    {3600, u"ora ore h hour hours hr hrs"},
};

constexpr QStringView longUnits =
    u"giorno giorni settimana settimane mese mesi anno anni day days week weeks month months year "
    u"years";

constexpr WordRow<Period> periodRows[] = {
    {Period::am, u"mattina mattino stamattina domattina am morning a.m"},
    {Period::pm, u"sera stasera pomeriggio pm evening afternoon tonight p.m"},
    {Period::night, u"notte night"},
};

constexpr QStringView articles = u"un una uno a an";
constexpr QStringView connectors = u"e and di d of per for tra fra in il la lo the";
constexpr QStringView timeMarkers = u"alle le at for sveglia svegliami alarm ore verso";

static_assert(wordCount<double>(numberRows) == 95);
static_assert(wordCount<int>(unitRows) == 20);
static_assert(wordCount<Period>(periodRows) == 17);
static_assert(wordCount(articles) == 5);
static_assert(wordCount(connectors) == 14);
static_assert(wordCount(timeMarkers) == 9);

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

template <typename Value>
std::optional<Value> find(const QHash<QStringView, Value> &map, QStringView word) {
    const auto found = map.constFind(word);
    if (found == map.cend())
        return {};
    return *found;
}

} // namespace

bool startsWithDigit(QStringView word) {
    return !word.isEmpty() && isDigit(word.front());
}

std::optional<double> number(QStringView word) {
    static const auto numbers = wordMap<double>(numberRows);
    return startsWithDigit(word) ? decimal(word) : find(numbers, word);
}

std::optional<int> unitSeconds(QStringView word) {
    static const auto units = wordMap<int>(unitRows);
    return find(units, word);
}

std::optional<double> gluedSeconds(QStringView word) {
    const QStringView digits = leadingDigits(word);
    const QStringView unit = word.sliced(digits.size());
    if (digits.isEmpty() || unit.isEmpty())
        return {};
    const double amount = decimal(digits).value_or(0);
    if (unit == u"m" || unit == u"min" || unit == u"mins")
        return amount * 60;
    if (unit == u"s" || unit == u"sec" || unit == u"secs")
        return amount;
    const QStringView minutes = unit.sliced(1);
    if (unit.front() != u'h' || leadingDigits(minutes).size() < minutes.size())
        return {};
    return amount * 3600 + decimal(minutes).value_or(0) * 60;
}

std::optional<Period> period(QStringView word) {
    static const auto periods = wordMap<Period>(periodRows);
    const QStringView digits = leadingDigits(word);
    const QStringView name = word.sliced(digits.size());
    if (!digits.isEmpty() && name != u"am" && name != u"pm")
        return {};
    return find(periods, name);
}

bool isUnreadAmount(QStringView word) {
    return !number(word) && !gluedSeconds(word) &&
           (startsWithDigit(word) ||
            std::ranges::any_of(unreadAmounts, [&](auto start) { return word.startsWith(start); }));
}

bool isDurationWord(QStringView word) {
    return startsWithDigit(word) || number(word) || unitSeconds(word);
}

bool isLongUnit(QStringView word) {
    static const WordSet set = wordSet(longUnits);
    return set.contains(word);
}

bool isArticle(QStringView word) {
    static const WordSet set = wordSet(articles);
    return set.contains(word);
}

bool isAnd(QStringView word) {
    return word == u"e" || word == u"and";
}

bool isHalf(QStringView word) {
    return word == u"mezza" || word == u"mezzo" || word == u"half";
}

bool isQuarter(QStringView word) {
    return word == u"quarto" || word == u"quarti" || word == u"quarter" || word == u"quarters";
}

bool isConnector(QStringView word) {
    static const WordSet set = wordSet(connectors);
    return set.contains(word);
}

bool isTimeMarker(QStringView word) {
    static const WordSet set = wordSet(timeMarkers);
    return set.contains(word);
}

bool isFromNow(QStringView word) {
    return word == u"tra" || word == u"fra" || word == u"in";
}

} // namespace vebo::DurationWords
