#pragma once

#include "language/vocabulary/small_words.h"

/// Durations and clock times, word by word.
namespace vebo::V {

// clang-format off

inline constexpr Meaning<double> amounts[] = {
    {"un", 1}, {"uno", 1}, {"una", 1}, {"due", 2}, {"tre", 3}, {"quattro", 4}, {"cinque", 5},
    {"sei", 6}, {"sette", 7}, {"otto", 8}, {"nove", 9}, {"dieci", 10}, {"undici", 11},
    {"dodici", 12}, {"tredici", 13}, {"quattordici", 14}, {"quindici", 15}, {"sedici", 16},
    {"diciassette", 17}, {"diciotto", 18}, {"diciannove", 19}, {"venti", 20}, {"ventuno", 21},
    {"ventun", 21}, {"ventidue", 22}, {"ventitre", 23}, {"ventiquattro", 24}, {"venticinque", 25},
    {"ventisei", 26}, {"ventisette", 27}, {"ventotto", 28}, {"ventinove", 29}, {"trenta", 30},
    {"trentuno", 31}, {"trentun", 31}, {"trentadue", 32}, {"trentatre", 33}, {"trentaquattro", 34},
    {"trentacinque", 35}, {"trentasei", 36}, {"trentasette", 37}, {"trentotto", 38},
    {"trentanove", 39}, {"quaranta", 40}, {"quarantuno", 41}, {"quarantun", 41},
    {"quarantadue", 42}, {"quarantatre", 43}, {"quarantaquattro", 44}, {"quarantacinque", 45},
    {"quarantasei", 46}, {"quarantasette", 47}, {"quarantotto", 48}, {"quarantanove", 49},
    {"cinquanta", 50}, {"cinquantuno", 51}, {"cinquantun", 51}, {"cinquantadue", 52},
    {"cinquantatre", 53}, {"cinquantaquattro", 54}, {"cinquantacinque", 55}, {"cinquantasei", 56},
    {"cinquantasette", 57}, {"cinquantotto", 58}, {"cinquantanove", 59}, {"sessanta", 60},
    {"novanta", 90}, {"cento", 100},
    {"a", 1}, {"an", 1}, {"one", 1}, {"two", 2}, {"three", 3}, {"four", 4}, {"five", 5}, {"six", 6},
    {"seven", 7}, {"eight", 8}, {"nine", 9}, {"ten", 10}, {"eleven", 11}, {"twelve", 12},
    {"thirteen", 13}, {"fourteen", 14}, {"fifteen", 15}, {"sixteen", 16}, {"seventeen", 17},
    {"eighteen", 18}, {"nineteen", 19}, {"twenty", 20}, {"thirty", 30}, {"forty", 40},
    {"fifty", 50}, {"sixty", 60}, {"ninety", 90},
};

/// Beginnings of the numbers that are missing above, and "un'ora meno un quarto". Reading around
/// them would give a wrong duration, so they make the whole text unreadable.
inline constexpr Phrase unreadAmounts[] = {
    "sessant", "settant", "ottant", "novant", "cento", "duecento", "trecento", "quattrocento",
    "cinquecento", "seicento", "settecento", "ottocento", "novecento", "meno",
    "seventy", "eighty", "hundred", "thousand",
};

inline constexpr Phrase halves[] = {"mezza", "mezzo", "mezz", "half"};

inline constexpr Phrase quarters[] = {"quarto", "quarti", "quarter", "quarters"};

inline constexpr Meaning<int> secondsInUnit[] = {
    {"secondo", 1}, {"secondi", 1}, {"minuto", 60}, {"minuti", 60}, {"ora", 3600}, {"ore", 3600},
    {"minutino", 60}, {"minutini", 60}, {"oretta", 3600},
    {"s", 1}, {"sec", 1}, {"secs", 1}, {"second", 1}, {"seconds", 1},
    {"min", 60}, {"mins", 60}, {"minute", 60}, {"minutes", 60},
    {"h", 3600}, {"hour", 3600}, {"hours", 3600}, {"hr", 3600}, {"hrs", 3600},
};

/// Units that are longer than what is read here.
inline constexpr Phrase longUnits[] = {
    "giorno", "giorni", "settimana", "settimane", "mese", "mesi", "anno", "anni",
    "day", "days", "week", "weeks", "month", "months", "year", "years",
};

inline constexpr Phrase beforeNoon[] = {
    "mattina", "mattinata", "mattino", "stamattina", "domattina",
    "am", "a.m", "morning",
};

inline constexpr Phrase afterNoon[] = {
    "sera", "serata", "stasera", "pomeriggio",
    "pm", "p.m", "evening", "afternoon", "tonight",
};

inline constexpr Phrase halvesOfDay[] = {"am", "a.m", "pm", "p.m"};

inline constexpr Phrase atNight[] = {"notte", "night"};

/// When something is that has no hour of its own
inline constexpr Meaning<int> hoursOfParts[] = {
    {"mattina", 9}, {"mattinata", 9}, {"mattino", 9}, {"pomeriggio", 15}, {"sera", 20}, {"serata", 20}, {"notte", 22},
    {"morning", 9}, {"afternoon", 15}, {"evening", 20}, {"night", 22},
};

/// "Midnight" ends a day, so that "tonight" changes nothing.
inline constexpr Meaning<int> namedHours[] = {
    {"mezzogiorno", 12}, {"mezzanotte", 24}, {"midday", 12}, {"noon", 12}, {"midnight", 24},
};

/// What follows is a clock time.
inline constexpr Phrase timeMarkers[] = {
    "alle", "all", "dalle", "dall", "delle", "dell", "entro", "ore", "verso", "sveglia", "svegliami",
    "alarm", "around", "at", "by", "from",
};

/// They join a day and an hour.
inline constexpr auto besideTimes = joined(definiteArticles, timeMarkers, {
    "d", "del", "della", "di", "in", "nel", "per", "un", "for", "of", "on",
});

// clang-format on

} // namespace vebo::V
