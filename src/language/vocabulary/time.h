#pragma once

#include "language/vocabulary/small_words.h"

/// Days.
namespace vebo::V {

/// Lead from one question about a day or a place to the next: "and tomorrow?"
inline constexpr auto sequelLeads = joined(instead, {
    "e", "ed", "e per", "no", "anzi", "no anzi", "volevo dire", "no volevo dire",
    "intendevo", "no intendevo",
    "and", "and for", "what about", "and what about", "how about", "actually", "no actually",
    "i meant", "no i meant",
});

/// What follows is probably a duration.
inline constexpr Phrase fromNow[] = {"tra", "fra", "in"};

/// They go at early hours too, and whoever is to leave for them.
inline constexpr Phrase ofTimetables[] = {
    "aereo", "aeroporto", "bus", "pullman", "traghetto", "treno", "volo",
    "airport", "coach", "ferry", "flight", "plane", "train",
};

/// Lead to something that happens at an hour of its own: "after dinner".
inline constexpr Phrase besideOccasions[] = {
    "a colazione", "appena", "dopo", "durante", "finche", "mentre", "prima di", "prima del", "prima dell",
    "prima della", "prima che", "quando",
    "after", "as soon as", "at breakfast", "at lunch", "at dinner", "before", "during", "until", "when",
    "while",
};

// Calendar and weather

inline constexpr Phrase dayWords[] = {
    "oggi", "domani", "dopodomani", "stasera", "stanotte", "stamattina", "domattina", "lunedi", "martedi",
    "mercoledi", "giovedi", "venerdi", "sabato", "domenica", "questa", "prossima", "settimana",
    "today", "tomorrow", "tonight", "monday", "tuesday", "wednesday", "thursday", "friday",
    "saturday", "sunday", "this", "next", "week",
};

inline constexpr Meaning<int> daysFromToday[] = {
    {"oggi", 0}, {"stamattina", 0}, {"stasera", 0}, {"stanotte", 0}, {"domani", 1}, {"domattina", 1}, {"dopodomani", 2},
    {"today", 0}, {"tonight", 0}, {"tomorrow", 1},
};

/// From Monday, 1, to Sunday, 7.
inline constexpr Meaning<int> weekdays[] = {
    {"lunedi", 1}, {"martedi", 2}, {"mercoledi", 3}, {"giovedi", 4}, {"venerdi", 5}, {"sabato", 6},
    {"domenica", 7},
    {"monday", 1}, {"tuesday", 2}, {"wednesday", 3}, {"thursday", 4}, {"friday", 5},
    {"saturday", 6}, {"sunday", 7},
    {"mon", 1}, {"tue", 2}, {"tues", 2}, {"wed", 3}, {"weds", 3}, {"thu", 4}, {"thur", 4}, {"thurs", 4},
    {"fri", 5}, // "sat" and "sun" have a meaning of their own
};

/// Of a month; from 21 on they follow "twenty" or "thirty".
inline constexpr Meaning<int> dayOrdinals[] = {
    {"primo", 1}, {"first", 1}, {"second", 2}, {"third", 3}, {"fourth", 4}, {"fifth", 5}, {"sixth", 6},
    {"seventh", 7}, {"eighth", 8}, {"ninth", 9}, {"tenth", 10}, {"eleventh", 11}, {"twelfth", 12},
    {"thirteenth", 13}, {"fourteenth", 14}, {"fifteenth", 15}, {"sixteenth", 16},
    {"seventeenth", 17}, {"eighteenth", 18}, {"nineteenth", 19}, {"twentieth", 20}, {"thirtieth", 30},
};

/// Something is to happen again and again.
inline constexpr Phrase repetitions[] = {"ogni", "tutti", "tutte", "every", "each", "daily"};

inline constexpr Phrase workdays[] = {
    "feriale", "feriali", "lavorativo", "lavorativi", "weekday", "weekdays", "workday", "workdays",
};

inline constexpr Phrase freeDays[] = {"fine settimana", "weekend", "weekends"};

/// Whatever stands behind them is left out.
inline constexpr Phrase clearExceptions[] = {
    "eccetto", "escluso", "tranne", "apart", "except", "excluding",
};
/// "every day but Friday", "all but the first"
inline constexpr auto exceptions = joined(clearExceptions, {"meno", "salvo", "but", "save"});

/// "dal lunedì al venerdì"
inline constexpr Phrase upToDays[] = {"al", "a", "alla", "to", "through", "till", "until"};

/// Stand beside the days of a repetition and say nothing of their own.
inline constexpr Phrase besideDays[] = {
    "il", "i", "la", "le", "di", "dal", "da", "dalla", "nei", "nel", "e", "per", "giorno", "giorni", "mattina",
    "mattine", "mattino", "pomeriggio", "pomeriggi", "sera", "sere", "notte", "notti", "settimana",
    "the", "on", "for", "from", "and", "day", "days", "morning", "mornings", "afternoon", "evening",
    "evenings", "night", "nights", "week",
};

inline constexpr Phrase weekWords[] = {"settimana", "week"};

inline constexpr Phrase thisWords[] = {"questo", "questa", "this"};

inline constexpr Phrase nextWords[] = {"prossimo", "prossima", "next"};

/// Where one is, but not what it is called.
inline constexpr Phrase noCities[] = {
    "casa", "casa mia", "qui", "qua", "home", "my home", "my place", "here", "my city",
};

inline constexpr Phrase placeMarkers[] = {"a", "ad", "in", "at"};

} // namespace vebo::V
