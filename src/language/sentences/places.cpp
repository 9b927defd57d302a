/*
 * Tells names of places from other words, with short word lists and the countries and time zones
 * that Qt knows. isPlace() has no list of places: it goes by what a name cannot contain. The other
 * checks look the whole name up in its normal form, for countries and time zones in sets that are
 * built on first use and kept. cityNamed() relies on them to find where a city ends and its state
 * or country begins.
 */
#include "language/sentences/places.h"

#include <QLocale>
#include <QSet>
#include <QTimeZone>

#include "language/duration_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/time.h"

namespace vebo::sentences {

/// They lead on to a time or to another matter: "Rome on Friday", "Parigi questo weekend".
static constexpr V::Phrase leadOn[] = {
    "a",          "ad",        "in",           "al",        "alle",
    "all",        "per",       "tra",          "fra",       "e",
    "o",          "con",       "quando",       "prossimo",  "prossima",
    "prossimi",   "mio",       "mia",          "fine",      "weekend",
    "momento",    "qui",       "adesso",       "gennaio",   "febbraio",
    "marzo",      "aprile",    "maggio",       "giugno",    "luglio",
    "agosto",     "settembre", "ottobre",      "novembre",  "dicembre",
    "at",         "on",        "for",          "from",      "to",
    "by",         "and",       "or",           "if",        "when",
    "with",       "next",      "my",           "the",       "moment",
    "area",       "here",      "now",          "is",        "january",
    "february",   "march",     "april",        "june",      "july",
    "august",     "september", "october",      "november",  "december",
    "nov",        "dec",       "jan",          "feb",       "noon",
    "me",         "us",        "midday",       "midnight",  "mezzogiorno",
    "mezzanotte", "your",      "cui",          "our",       "celsius",
    "fahrenheit", "natale",    "pasqua",       "capodanno", "ferragosto",
    "christmas",  "easter",    "thanksgiving", "halloween",
};

static constexpr V::Phrase statesOfAmerica[] = {
    "alabama",       "alaska",      "arizona",        "arkansas",      "california",
    "colorado",      "connecticut", "delaware",       "florida",       "georgia",
    "hawaii",        "idaho",       "illinois",       "indiana",       "iowa",
    "kansas",        "kentucky",    "louisiana",      "maine",         "maryland",
    "massachusetts", "michigan",    "minnesota",      "mississippi",   "missouri",
    "montana",       "nebraska",    "nevada",         "new hampshire", "new jersey",
    "new mexico",    "new york",    "north carolina", "north dakota",  "ohio",
    "oklahoma",      "oregon",      "pennsylvania",   "rhode island",  "south carolina",
    "south dakota",  "tennessee",   "texas",          "utah",          "vermont",
    "virginia",      "washington",  "west virginia",  "wisconsin",     "wyoming",
};

// QLocale has no territories for these parts of countries, so countries() does not hold them.
static constexpr V::Phrase regionsOfBritainAndCanada[] = {
    "england",          "scotland", "wales",    "northern ireland", "ontario",     "quebec",
    "british columbia", "alberta",  "manitoba", "saskatchewan",     "nova scotia", "new brunswick",
};

// Written as the normal form has them, without hyphen or apostrophe: "Valle d'Aosta" is "valle d
// aosta".
static constexpr V::Phrase regionsOfItaly[] = {
    "abruzzo",        "basilicata", "calabria", "campania",    "emilia",
    "emilia romagna", "romagna",    "friuli",   "lazio",       "liguria",
    "lombardia",      "marche",     "molise",   "piemonte",    "puglia",
    "salento",        "sardegna",   "sicilia",  "toscana",     "trentino",
    "alto adige",     "umbria",     "veneto",   "val d aosta", "valle d aosta",
};

/// In their normal form, in English and as they call themselves.
static const QSet<QString> &countries() {
    static const QSet<QString> names = [] {
        QSet<QString> result;
        for (const QLocale &locale : QLocale::matchingLocales(
                 QLocale::AnyLanguage, QLocale::AnyScript, QLocale::AnyTerritory)) {
            // A territory comes up once for each of its locales, and the set keeps one entry. For
            // German in Germany the two inserts add "germany" and "deutschland".
            result.insert(
                TextNormalizer::normalize(QLocale::territoryToString(locale.territory())));
            result.insert(TextNormalizer::normalize(locale.nativeTerritoryName()));
        }
        return result;
    }();
    return names;
}

bool isPlace(const Words &words) {
    for (int i = 0; i < words.count(); ++i) {
        const QStringView word = words.word(i);
        // One such word anywhere is enough to refuse: "Rome on Friday" fails at "on".
        if (isOneOf(words[i], leadOn) || isOneOf(words[i], V::dayWords) ||
            DurationWords::number(word) || DurationWords::startsWithDigit(word) ||
            DurationWords::unitSeconds(word) || isOneOf(word, V::longUnits) ||
            DurationWords::period(word))
            return false;
    }
    // Though there are Cape May and Silver Spring.
    constexpr V::Phrase noNames[] = {"may",  "spring", "summer", "autumn",
                                     "fall", "winter", "later",  "general"};
    // The words in noNames are refused just as the whole name, so "May" fails and "Cape May"
    // passes. An empty run fails as well.
    return words && !words.isOneOf(noNames) &&
           !isOneOf(words[words.count() - 1], V::articles); // "per il weekend"
}

bool isCountry(const Words &place) {
    return countries().contains(place.normalized());
}

bool isCountryOrState(const Words &place) {
    return isCountry(place) || place.isOneOf(statesOfAmerica) ||
           place.isOneOf(regionsOfBritainAndCanada) || place.isOneOf(regionsOfItaly);
}

bool namesTimeZone(const Words &place) {
    static const QSet<QString> cities = [] {
        QSet<QString> result;
        // The last part of the id is the city: "America/Argentina/Buenos_Aires" gives "buenos
        // aires". An id without a slash, such as "UTC", goes in whole.
        for (const QString zone : QTimeZone::availableTimeZoneIds()) // "America/New_York"
            result.insert(TextNormalizer::normalize(zone.section('/', -1).replace('_', ' ')));
        return result;
    }();
    return cities.contains(place.normalized());
}

std::optional<QString> cityNamed(const Words &place) {
    // Without this, "West Virginia" would be split, since "Virginia" is a state too.
    const bool isOneName = isCountryOrState(place); // "New Jersey"
    for (int i = 1; i < place.count() && !isOneName; ++i) {
        const Words city = place.first(i);
        // The split moves from left to right, so the longest state or country is found first: in
        // "Charleston West Virginia" the rest "West Virginia" comes up before "Virginia". A
        // written comma splits even if what follows is in no list.
        if (city.written().endsWith(u',') || isCountryOrState(place.from(i)))
            return city.name() + ", " + place.from(i).name();
    }
    const QString name = place.name();
    // Callers get nullopt, not an empty string, when no name is left.
    return name.isEmpty() ? std::nullopt : std::optional(name);
}

} // namespace vebo::sentences
