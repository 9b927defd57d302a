#pragma once

#include "language/vocabulary/phrase.h"

/// Timers, alarms, the calendar and the weather.
namespace vebo::V {

// clang-format off

inline constexpr Phrase timerWords[] = {"timer", "rovescia", "countdown"};

inline constexpr Phrase alarmWords[] = {"sveglia", "svegliami", "alarm", "wake"};

inline constexpr Phrase cancelTimer[] = {
    "annulla il timer", "annulla timer", "cancella il timer", "ferma il timer", "togli il timer",
    "spegni il timer", "annulla i timer", "cancella i timer",
    "stop timer", "stop the timer", "cancel the timer", "cancel timer",
};

inline constexpr Phrase cancelAlarm[] = {
    "annulla la sveglia", "cancella la sveglia", "togli la sveglia", "disattiva la sveglia",
    "spegni la sveglia", "ferma la sveglia",
    "cancel the alarm", "cancel alarm", "turn off the alarm", "stop the alarm",
};

/// What else is said to cancel them: "delete all my timers".
inline constexpr Phrase cancelVerbs[] = {
    "annulla", "cancella", "elimina", "rimuovi", "togli", "ferma", "spegni", "disattiva", "stoppa",
    "cancel", "stop", "delete", "remove", "clear", "disable", "off",
};

inline constexpr Phrase cancelFillers[] = {
    "il", "la", "i", "le", "tutti", "tutte", "mio", "mia", "miei", "mie",
    "turn", "the", "my", "all", "of",
};

inline constexpr Phrase timerNames[] = {"timer", "timers"};

inline constexpr Phrase alarmNames[] = {"sveglia", "sveglie", "alarm", "alarms"};

inline constexpr Phrase timerStatus[] = {
    "quanto manca", "quanto manca al timer", "quanto manca alla sveglia", "quanto tempo manca",
    "quanto tempo resta", "quanto resta", "che timer ho", "timer attivi",
    "how much time is left", "how long is left", "how much time left", "time left", "timer status",
    "how long left", "how much longer", "what timers do i have", "do i have any timers",
};

/// May follow: "how long is left on the timer".
inline constexpr Phrase statusFillers[] = {
    "al", "alla", "del", "della", "timer", "sveglia", "on", "for", "of", "the", "my", "alarm",
};

inline constexpr Phrase remindIn[] = {
    "avvisami tra", "avvisami fra", "ricordami tra", "ricordami fra", "dimmi tra", "dimmi fra",
    "svegliami tra", "svegliami fra",
    "remind me in", "tell me in", "alert me in", "wake me in", "wake me up in",
};

/// Lead from one question about a day or a place to the next: "and tomorrow?"
inline constexpr Phrase sequelLeads[] = {
    "e", "ed", "e per", "invece",
    "and", "and for", "what about", "and what about", "how about",
};

/// Stand beside the new length of a timer that has just begun: "make it ten minutes".
inline constexpr Phrase changeWords[] = {
    "no", "anzi", "scusa", "facciamo", "fallo", "fai", "mettilo", "cambialo", "invece", "meglio",
    "a", "in", "di", "da",
    "make", "it", "that", "change", "to", "sorry", "actually", "rather", "instead", "wait", "i",
    "meant",
};

/// The same with the time at the end: "remind me to call mom in 20 minutes".
inline constexpr Phrase remindTo[] = {
    "ricordami di", "ricordami che", "avvisami di", "avvisami che",
    "remind me to", "remind me that", "remind me about",
};

/// What follows is probably a duration.
inline constexpr Phrase fromNow[] = {"tra", "fra", "in"};

inline constexpr Phrase remindWords[] = {"ricordami", "avvisami", "remind"};

inline constexpr Phrase remindLabelConnectors[] = {"di", "che", "per", "to", "that", "about"};

inline constexpr Phrase timerLabelConnectors[] = {"per", "for"};

inline constexpr Phrase otherLabelConnectors[] = {"chiamato", "chiamata", "called", "named", "to"};

/// All that a request for a new timer or alarm says besides its time and its label. Any other word
/// may cancel one, change one or ask about one.
inline constexpr Phrase settingWords[] = {
    "vebo", "metti", "mettimi", "mettere", "mettermi", "imposta", "impostami", "impostare",
    "impostarmi", "avvia", "avviami", "avviare", "crea", "creare", "attiva", "attivare", "inizia",
    "fai", "fammi", "fare", "far", "partire", "punta", "puntare", "programma", "setta", "voglio",
    "vorrei", "serve", "mi", "nuovo", "nuova", "altro", "altra", "conto", "alla", "da",
    "circa", "mezzora",
    "set", "start", "create", "run", "begin", "put", "give", "me", "my", "i", "d", "like",
    "want", "need", "new", "another", "to", "about", "now",
};

/// And what only the time of an alarm says.
inline constexpr Phrase alarmTimeWords[] = {
    "domani", "all", "del", "della", "meno", "mezzogiorno", "mezzanotte", "punto", "stanotte",
    "questa", "buona", "buon", "zero",
    "tomorrow", "this", "noon", "midnight", "past", "o", "clock", "oh", "p", "m", "good", "up",
};

/// These ask for a new one, and its name may follow: "set a pasta timer".
inline constexpr Phrase askForNew[] = {
    "aggiungi un", "aggiungi una", "metti su un",
    "add a", "add an", "set a", "set an", "start a", "start an", "create a", "create an",
    "make a", "make an", "set up a", "set up an",
};

/// Between a label and a duration these change a timer: "timer per la pasta, aggiungi 5 minuti".
inline constexpr Phrase changingWords[] = {
    "aggiungi", "togli", "piu", "altri", "ancora",
    "add", "remove", "plus", "minus", "another", "to", "by",
};

inline constexpr Phrase repeatWords[] = {
    "ogni", "tutti", "tutte", "dopodomani",
    "every", "daily", "weekdays", "weekends",
};

inline constexpr Phrase labelStops[] = {"di", "da", "of"};

inline constexpr Phrase definite[] = {"il", "la", "the", "my"};

inline constexpr Phrase indefinite[] = {"un", "una", "uno", "a", "an"};

// Calendar and weather

inline constexpr Phrase dayWords[] = {
    "oggi", "domani", "dopodomani", "stasera", "stamattina", "lunedi", "martedi", "mercoledi",
    "giovedi", "venerdi", "sabato", "domenica", "questa", "prossima", "settimana",
    "today", "tomorrow", "tonight", "monday", "tuesday", "wednesday", "thursday", "friday",
    "saturday", "sunday", "this", "next", "week",
};

inline constexpr Meaning<int> daysFromToday[] = {
    {"oggi", 0}, {"stamattina", 0}, {"stasera", 0}, {"domani", 1}, {"dopodomani", 2},
    {"today", 0}, {"tonight", 0}, {"tomorrow", 1},
};

/// From Monday, 1, to Sunday, 7.
inline constexpr Meaning<int> weekdays[] = {
    {"lunedi", 1}, {"martedi", 2}, {"mercoledi", 3}, {"giovedi", 4}, {"venerdi", 5}, {"sabato", 6},
    {"domenica", 7},
    {"monday", 1}, {"tuesday", 2}, {"wednesday", 3}, {"thursday", 4}, {"friday", 5},
    {"saturday", 6}, {"sunday", 7},
};

inline constexpr Phrase weekWords[] = {"settimana", "week"};

inline constexpr Phrase thisWords[] = {"questo", "questa", "this"};

inline constexpr Phrase nextWords[] = {"prossimo", "prossima", "next"};

inline constexpr Phrase eveningWords[] = {"stasera", "tonight"};

inline constexpr Phrase agendaPrefixes[] = {
    "cosa ho", "che cosa ho", "che impegni ho", "quali impegni ho", "ho impegni", "impegni",
    "che appuntamenti ho", "quali appuntamenti ho", "ho appuntamenti", "ho qualcosa",
    "gli impegni", "i miei impegni", "gli appuntamenti", "i miei appuntamenti",
    "cosa c e in agenda", "cosa c e in calendario", "agenda",
    "what do i have", "what s on my calendar", "whats on my calendar", "what s on my schedule",
    "my agenda", "my schedule", "what s my schedule", "what s on the calendar",
    "what meetings do i have", "what appointments do i have", "do i have anything",
    "do i have any meetings", "do i have any appointments",
};

inline constexpr Phrase agendaFillers[] = {
    "in", "agenda", "per", "di", "da", "fare", "calendario", "programma",
    "on", "for", "the", "my", "calendar", "schedule", "planned", "scheduled",
};

inline constexpr Phrase weatherPrefixes[] = {
    "che tempo fa", "che tempo fara", "che tempo c e", "com e il tempo", "come e il tempo",
    "com e il meteo", "previsioni del tempo", "previsioni meteo", "meteo", "il meteo", "il tempo",
    "le previsioni",
    "what s the weather", "whats the weather", "what is the weather", "how s the weather",
    "weather forecast", "weather", "the weather", "the forecast", "the weather forecast",
    "what will the weather be", "what s the forecast", "what the weather is",
};

inline constexpr Phrase weatherFillers[] = {
    "il", "la", "lo", "e", "per", "adesso", "ora", "di", "del", "qui", "qua", "fuori", "pomeriggio",
    "mattina", "sera", "notte",
    "the", "like", "and", "for", "now", "going", "gonna", "to", "be", "will", "here", "outside",
    "afternoon",
    "morning", "evening",
};

inline constexpr Phrase placeMarkers[] = {"a", "ad", "in", "at"};

/// Behind a city these speak of a time that only the brains understand: "a Roma questo weekend".
inline constexpr Phrase otherTimeWords[] = {
    "questo", "weekend", "fine", "prossimo", "prossimi", "prossime", "giorni", "ore",
    "days", "hours",
};

// clang-format on

} // namespace vebo::V
