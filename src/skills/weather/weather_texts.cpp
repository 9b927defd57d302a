/*
 * Puts forecasts into spoken sentences in the user's language. now() and day() each fill a
 * localized pattern, and both take the words for the sky from sky() and the temperatures and
 * chance of rain or snow from numbers(), so the two agree in wording and rounding.
 */
#include "skills/weather/weather_texts.h"

#include <QtMath>

#include "base/text.h"
#include "language/calendar_formatting.h"

namespace vebo::WeatherTexts {

static QString sky(int code) {
    struct Sky {
        int first, last;
        Text name;
    };
    // Both ends of a range count. Codes between the ranges, such as 50, match none and get the
    // general words below.
    static constexpr Sky all[] = {
        {0, 0, {"sereno", "clear"}},          {1, 2, {"poco nuvoloso", "partly cloudy"}},
        {3, 3, {"coperto", "overcast"}},      {45, 48, {"nebbia", "fog"}},
        {51, 57, {"pioggerella", "drizzle"}}, {61, 67, {"pioggia", "rain"}},
        {71, 77, {"neve", "snow"}},           {80, 82, {"pioggia", "rain"}},
        {85, 86, {"neve", "snow"}},           {95, 99, {"temporali", "thunderstorms"}},
    };
    for (const Sky &one : all)
        if (code >= one.first && code <= one.last)
            return localized(one.name);
    return localized("tempo variabile", "changeable");
}

/// "al 70%", "all'80%"
static QString atPercent(int percent) {
    // In Italian 1, 8, 11 and 80 to 89 begin with a vowel when spoken: 85 / 10 is 8 and gives
    // "all'85%".
    const bool beginsWithVowel = percent == 1 || percent == 8 || percent == 11 || percent / 10 == 8;
    return (beginsWithVowel ? "all'" : "al ") + QString::number(percent) + '%';
}

// These must remain the ranges that sky() calls snow, or one sentence would speak of both snow and
// rain.
static bool isSnow(int code) {
    return (code >= 71 && code <= 77) || code == 85 || code == 86;
}

/// "da 8 a 15 gradi, pioggia al 70%"
static QString numbers(const WeatherDay &day) {
    const QString text = localized("da %1 a %2 gradi", "%1 to %2 degrees")
                             .arg(qRound(day.low))
                             .arg(qRound(day.high));
    // A chance of zero drops the whole clause, not just the number.
    if (day.chanceOfRain == 0)
        return text;
    const bool snows = isSnow(day.code);
    return text + ", " +
           (userLanguage() == Language::italian
                ? (snows ? "neve " : "pioggia ") + atPercent(day.chanceOfRain)
                : QString("%1% chance of %2").arg(day.chanceOfRain).arg(snows ? "snow" : "rain"));
}

QString now(const Forecast &forecast) {
    // Rounded before the grammar is chosen: 1.4 and -0.8 take the singular, 0.3 the plural.
    const int degrees = qRound(forecast.temperature);
    const QString temperature = std::abs(degrees) == 1
                                    ? localized("c'è %1 grado", "%1 degree")
                                    : localized("ci sono %1 gradi", "%1 degrees");
    return localized("A %1 adesso %2, %3; oggi %4.", "%1 now: %2, %3; today %4.")
        .arg(forecast.city, temperature.arg(degrees), sky(forecast.code),
             numbers(forecast.days.first()));
}

QString day(const QString &city, const WeatherDay &day, QDate today) {
    // One arg call puts in all the texts at once, so a percent sign within one of them isn't taken
    // for a placeholder.
    return localized("A %1 %2: %3, %4.", "%1 %2: %3, %4.")
        .arg(city, CalendarFormatting::relativeDay(day.date, today, userLanguage()), sky(day.code),
             numbers(day));
}

} // namespace vebo::WeatherTexts
