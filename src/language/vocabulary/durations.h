/*
 * Turns spoken Italian and English times into numbers through constant tables. For a length of
 * time, an amount is multiplied by the seconds in its unit; for a clock time, an hour is read
 * together with a part of the day. Some words stand in several tables, such as "ore" and
 * "mattina", so the words around them decide which table applies.
 */
#pragma once

#include "language/vocabulary/small_words.h"

/// Durations and clock times, word by word.
namespace vebo::V {

// Articles count as one, so "un minuto" is 1 * 60 = 60 seconds. "venti" to "novanta" are missing
// here because they have a table of their own; a lookup of Italian numbers needs both.
inline constexpr Meaning<double> amounts[] = {
    {"un", 1}, {"uno", 1}, {"una", 1}, {"due", 2}, {"tre", 3}, {"quattro", 4}, {"cinque", 5},
    {"sei", 6}, {"sette", 7}, {"otto", 8}, {"nove", 9}, {"dieci", 10}, {"undici", 11},
    {"dodici", 12}, {"tredici", 13}, {"quattordici", 14}, {"quindici", 15}, {"sedici", 16},
    {"diciassette", 17}, {"diciotto", 18}, {"diciannove", 19}, {"cento", 100},
    {"a", 1}, {"an", 1}, {"one", 1}, {"two", 2}, {"three", 3}, {"four", 4}, {"five", 5}, {"six", 6},
    {"seven", 7}, {"eight", 8}, {"nine", 9}, {"ten", 10}, {"eleven", 11}, {"twelve", 12},
    {"thirteen", 13}, {"fourteen", 14}, {"fifteen", 15}, {"sixteen", 16}, {"seventeen", 17},
    {"eighteen", 18}, {"nineteen", 19}, {"twenty", 20}, {"thirty", 30}, {"forty", 40},
    {"fifty", 50}, {"sixty", 60}, {"seventy", 70}, {"eighty", 80}, {"ninety", 90},
};

/// What follows is written with them: "trentadue", "trentuno".
inline constexpr Meaning<double> italianTens[] = {
    {"venti", 20}, {"trenta", 30}, {"quaranta", 40}, {"cinquanta", 50}, {"sessanta", 60},
    {"settanta", 70}, {"ottanta", 80}, {"novanta", 90},
};

// "mezz" is what the normal form leaves of "mezz'ora", with a space for the apostrophe. No value
// is stored: half an hour is 0.5 * 3600 = 1800 seconds.
inline constexpr Phrase halves[] = {"mezza", "mezzo", "mezz", "half"};

// Singular and plural are both needed: "un quarto", but "tre quarti", which is 0.75 * 3600 = 2700
// seconds of an hour.
inline constexpr Phrase quarters[] = {"quarto", "quarti", "quarter", "quarters"};

// Whole seconds, while amounts are doubles, so that 1.5 hours come to 5400. "ore" is also a time
// marker: "due ore" lasts 7200 seconds, "ore due" is a time of day.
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

// "a.m" has no final dot, so text must lose that dot before it is compared.
inline constexpr Phrase beforeNoon[] = {
    "mattina", "mattinata", "mattino", "stamattina", "domattina",
    "am", "a.m", "morning",
};

// With these, eight o'clock is 8 + 12 = 20, but twelve "pm" stays 12.
inline constexpr Phrase afterNoon[] = {
    "sera", "serata", "stasera", "pomeriggio",
    "pm", "p.m", "evening", "afternoon", "tonight",
};

// Each of these also stands in beforeNoon or afterNoon. They have no entry in hoursOfParts, since
// they name no hour by themselves.
inline constexpr Phrase halvesOfDay[] = {"am", "a.m", "pm", "p.m"};

// Kept apart from both halves because night runs across midnight: "le undici di notte" is 23, "le
// due di notte" is 2.
inline constexpr Phrase atNight[] = {"notte", "stanotte", "night"};

/// When something is that has no hour of its own
inline constexpr Meaning<int> hoursOfParts[] = {
    {"mattina", 9}, {"mattinata", 9}, {"mattino", 9}, {"stamattina", 9}, {"domattina", 9}, {"pomeriggio", 15},
    {"sera", 20}, {"serata", 20}, {"notte", 22}, {"stanotte", 22},
    {"morning", 9}, {"afternoon", 15}, {"evening", 20}, {"night", 22},
};

/// "Midnight" ends a day, so that "tonight" changes nothing.
inline constexpr Meaning<int> namedHours[] = {
    {"mezzogiorno", 12}, {"mezzanotte", 24}, {"midday", 12}, {"noon", 12}, {"lunchtime", 13},
    {"midnight", 24},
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

} // namespace vebo::V
