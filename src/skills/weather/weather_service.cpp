/*
 * Gets the weather for a city in two requests: the first turns the name into coordinates, the
 * second gets the forecast for them. forecast() answers from kept_ while an entry is fresh and
 * otherwise runs ask() under a time limit. Both requests go through get(), and readForecast()
 * turns the final JSON into a Forecast. Failures aren't kept, so the next call tries again.
 */
#include "skills/weather/weather_service.h"

#include <algorithm>

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QUrlQuery>

#include "base/text.h"
#include "language/text_normalizer.h"

namespace vebo {

static Result<Forecast> readForecast(const QString &city, const QJsonObject &json) {
    const QJsonObject current = json["current"].toObject();
    Forecast forecast{.city = city,
                      .temperature = current["temperature_2m"].toDouble(),
                      .code = current["weather_code"].toInt()};
    const QJsonObject daily = json["daily"].toObject();
    // The daily values come as one array for each quantity, with the same index for the same day.
    // An index beyond the end of an array gives an undefined value, not a crash.
    const auto value = [&](const char *name, qsizetype day) {
        return daily[QLatin1StringView(name)].toArray().at(day);
    };
    for (qsizetype i = 0; i < daily["time"].toArray().size(); ++i) {
        const QDate date = QDate::fromString(value("time", i).toString(), Qt::ISODate);
        if (date.isValid() && value("temperature_2m_max", i).isDouble())
            forecast.days +=
                {date, value("weather_code", i).toInt(), value("temperature_2m_min", i).toDouble(),
                 value("temperature_2m_max", i).toDouble(),
                 value("precipitation_probability_max", i).toInt()};
    }
    // The conversions above turn missing values into zeros, so the current temperature is checked
    // in the JSON itself and not in the forecast.
    if (!current["temperature_2m"].isDouble() || forecast.days.isEmpty())
        return failure(Error::Code::invalid, {}, "a forecast without numbers");
    return forecast;
}

/// The state, province or country of that name in which the city lies; empty when it doesn't.
static QString regionNamed(const QString &region, const QJsonObject &city) {
    // The first match wins, from state to province to country. Both sides are normalized for the
    // comparison, but the name is returned as the service spells it.
    for (const char *const part : {"admin1", "admin2", "country"}) {
        const QString name = city[QLatin1StringView(part)].toString();
        if (TextNormalizer::normalize(name) == TextNormalizer::normalize(region))
            return name;
    }
    return {};
}

// The one variable replaces both hosts, so a single local server can play both parts. The paths
// are added to it, so it must not contain them.
WeatherAddresses WeatherAddresses::usual() {
    return {qEnvironmentVariable("VEBO_WEATHER", "https://geocoding-api.open-meteo.com") +
                "/v1/search",
            qEnvironmentVariable("VEBO_WEATHER", "https://api.open-meteo.com") + "/v1/forecast"};
}

WeatherService::WeatherService(Clock &clock, WeatherAddresses addresses)
    : clock_(clock)
    , addresses_(std::move(addresses)) {}

Task<Result<Forecast>> WeatherService::forecast(QString city) {
    // Spellings that normalize to the same text share one entry.
    const QString key = TextNormalizer::normalize(city);
    if (const auto kept = kept_.find(key);
        kept != kept_.end() && clock_.uptime() - kept->second.since < 30min)
        co_return kept->second.forecast;
    // The limit covers both requests together, not each of them.
    const auto answer = co_await withTimeLimit(clock_, 8s, ask(city));
    if (!answer)
        co_return failure(Error::Code::timedOut, {}, "no forecast within 8 seconds");
    if (*answer)
        kept_.insert_or_assign(key, Kept{**answer, clock_.uptime()});
    co_return *answer;
}

Task<Result<Forecast>> WeatherService::ask(QString city) {
    // Everything after the first comma is the region: "Paris, Texas" looks for "Paris" and then
    // for "Texas" among the results.
    const QString region = city.section(u',', 1).trimmed();
    // With a region 20 candidates are fetched, since the place that is meant may be far from the
    // first of its name. Without one the first is enough.
    const QJsonObject cities =
        CO_TRY(co_await get(addresses_.cities, {{"name", city.section(u',', 0, 0).trimmed()},
                                                {"count", region.isEmpty() ? "1" : "20"},
                                                {"language", localized("it", "en")}}));
    const QJsonArray results = cities["results"].toArray();
    const auto isThere = [&](const QJsonValue &result) {
        return !regionNamed(region, result.toObject()).isEmpty();
    };
    const auto there = std::ranges::find_if(results, isThere);
    // When no candidate lies in the region, the first one is taken. With no results at all, at(0)
    // is undefined and gives an empty object, which is reported as not found.
    const QJsonObject found = (there == results.end() ? results.at(0) : *there).toObject();
    if (found.isEmpty())
        co_return failure(Error::Code::notFound, {});
    const QJsonObject answer = CO_TRY(co_await get(
        addresses_.forecast, {{"latitude", QString::number(found["latitude"].toDouble())},
                              {"longitude", QString::number(found["longitude"].toDouble())},
                              {"current", "temperature_2m,weather_code"},
                              {"daily", "weather_code,temperature_2m_max,temperature_2m_min,"
                                        "precipitation_probability_max"},
                              {"timezone", "auto"},
                              {"forecast_days", "7"}}));
    const QString name = found["name"].toString(city);
    // Looked up again for the chosen place, since that may be the fallback. If only the Paris in
    // France was found for "Paris, Texas", the forecast is titled "Paris" and doesn't claim Texas.
    const QString state = regionNamed(region, found);
    co_return readForecast(state.isEmpty() ? name : name + ", " + state, answer);
}

Task<Result<QJsonObject>> WeatherService::get(QUrl address,
                                              QList<std::pair<QString, QString>> query) {
    QUrlQuery encoded;
    // QUrlQuery leaves a plus sign as it is, and many servers read that as a space. Encoded
    // beforehand, it arrives as a plus.
    for (const auto &[name, value] : query)
        encoded.addQueryItem(name, QUrl::toPercentEncoding(value));
    address.setQuery(encoded);
    const QJsonDocument json = QJsonDocument::fromJson(CO_TRY(co_await http_.get(address)));
    // Text that isn't JSON gives a null document, which ends here too, as does a bare array.
    if (!json.isObject())
        co_return failure(Error::Code::unavailable, {}, "an answer without an object");
    co_return json.object();
}

} // namespace vebo
