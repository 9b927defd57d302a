#pragma once

#include <map>

#include "system/http/http_client.h"

namespace vebo {

struct WeatherDay {
    QDate date;
    int code = 0; ///< what the sky does, as the World Meteorological Organization numbers it
    double low = 0, high = 0;
    int chanceOfRain = 0; ///< percent
};

struct Forecast {
    QString city;
    double temperature = 0; ///< now
    int code = 0;           ///< now
    QList<WeatherDay> days; ///< from the city's own today on
};

struct WeatherAddresses {
    QUrl cities;
    QUrl forecast;

    /// The public service's, or those of a stand-in at the address in VEBO_WEATHER.
    static WeatherAddresses usual();
};

/// The public forecast, which learns nothing but the name of the city. An answer is kept for half
/// an hour.
class WeatherService {
public:
    explicit WeatherService(Clock &clock, WeatherAddresses addresses = WeatherAddresses::usual());

    /// Error::Code::notFound: there is no such city.
    Task<Result<Forecast>> forecast(QString city);

private:
    Task<Result<Forecast>> ask(QString city);
    Task<Result<QJsonObject>> get(QUrl address, QList<std::pair<QString, QString>> query);

    struct Kept {
        Forecast forecast;
        milliseconds since;
    };

    Clock &clock_;
    WeatherAddresses addresses_;
    HttpClient http_;
    std::map<QString, Kept> kept_; ///< by the city's normalized name
};

} // namespace vebo
