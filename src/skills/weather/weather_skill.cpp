#include "skills/weather/weather_skill.h"

#include "base/text.h"
#include "language/day_phrase.h"
#include "model/settings.h"
#include "skills/weather/weather_texts.h"

namespace vebo {

namespace {

Result<QString> answer(const Forecast &forecast, const std::optional<QString> &day, QDate today) {
    if (!day)
        return WeatherTexts::now(forecast);
    const auto wanted = DayPhrase::parse(*day, today);
    if (!wanted)
        return failure(Error::Code::invalid,
                       localized("Non ho capito la data.", "I didn't get the date."));
    QStringList sentences;
    for (const WeatherDay &one : forecast.days)
        if (one.date >= wanted->first && one.date <= wanted->last)
            sentences += WeatherTexts::day(forecast.city, one, today);
    // Where the next day has begun already, that is the nearest to today.
    if (sentences.isEmpty() && wanted->last < forecast.days.first().date)
        sentences += WeatherTexts::day(forecast.city, forecast.days.first(), today);
    if (sentences.isEmpty())
        return failure(Error::Code::notFound, localized("Ho previsioni solo per 7 giorni.",
                                                        "I only have a 7-day forecast."));
    return sentences.join(' ');
}

} // namespace

WeatherSkill::WeatherSkill(SkillIO &io, Clock &clock, WeatherAddresses addresses)
    : io_(io)
    , clock_(clock)
    , service_(clock, std::move(addresses))
    , question_(io, [this](const intent::Weather &request) { answering_.start(tell(request)); }) {}

Task<> WeatherSkill::tell(intent::Weather request) {
    co_await handle(request.city, request.day, false);
}

Task<Result<Forecast>> WeatherSkill::find(QString city) {
    auto forecast = co_await service_.forecast(city);
    if (!forecast)
        forecast.error().message =
            forecast.error().code == Error::Code::notFound
                ? localized("Non trovo %1.", "I can't find %1.").arg(city)
                : localized("Il meteo non risponde.", "The weather service isn't answering.");
    else if (Settings::shared().weatherCity().isEmpty())
        Settings::shared().setWeatherCity(forecast->city);
    co_return forecast;
}

Task<ToolOutcome> WeatherSkill::handle(std::optional<QString> city, std::optional<QString> day,
                                       bool viaBrain) {
    const QString place = city.value_or(Settings::shared().weatherCity()).trimmed();
    if (place.isEmpty() && !viaBrain) {
        question_.ask(day);
        co_return ToolOutcome{"asked for the city"};
    }
    Result<QString> text = CityQuestion::line();
    QStringList report;
    if (!place.isEmpty()) {
        const auto forecast = co_await find(place);
        const QDate today = clock_.now().date();
        text = forecast ? answer(*forecast, day, today)
                        : Result<QString>(std::unexpected(forecast.error()));
        if (forecast)
            for (const WeatherDay &one : forecast->days)
                report += WeatherTexts::day(forecast->city, one, today);
    }
    const QString sentence = text ? *text : text.error().message;
    if (viaBrain)
        co_return ToolOutcome{(QStringList(sentence) + report).join('\n'), sentence};
    if (text)
        io_.confirm(sentence, "cloud.sun.fill", Announce::yes);
    else
        io_.fail(sentence);
    co_return ToolOutcome{"said"};
}

} // namespace vebo
