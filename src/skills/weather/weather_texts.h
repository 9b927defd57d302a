#pragma once

#include "skills/weather/weather_service.h"

/// What is said about the weather, in the user's language.
namespace vebo::WeatherTexts {

/// "A Roma adesso ci sono 12 gradi, sereno; oggi da 8 a 15 gradi."
QString now(const Forecast &forecast);

/// "Rome tomorrow: rain, 8 to 15 degrees, 70% chance of rain."
QString day(const QString &city, const WeatherDay &day, QDate today);

} // namespace vebo::WeatherTexts
