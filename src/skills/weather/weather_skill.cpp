/*
 * Settles which city a weather question is about, fetches its forecast and puts the answer into
 * sentences. tell() takes the city from the request, the settings, knownHome or the last city
 * found; without one it asks the user, and the reply leaves through onCity as a completed request.
 * ownCity_ carries a city named in such a reply over to the next tell(), which stores it only once
 * the service has found it.
 */
#include "skills/weather/weather_skill.h"

#include "base/text.h"
#include "language/day_phrase.h"
#include "language/intent_parser.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/time.h"
#include "language/words.h"
#include "model/settings.h"
#include "skills/weather/weather_texts.h"

namespace vebo {

static QString whichCity() {
    return localized("Per quale città? Di' «che tempo fa a…».", "Which city? Say “weather in…”.");
}

// Needs a forecast with at least one day, since the first one is read when no day matches.
static Result<QString> answer(const Forecast &forecast, const std::optional<QString> &day,
                              QDate today) {
    if (!day)
        return WeatherTexts::now(forecast);
    const auto wanted = DayPhrase::parse(*day, today);
    if (!wanted)
        return failure(Error::Code::invalid,
                       localized("Non ho capito la data.", "I didn't get the date."));
    // Both ends of the range count. With days from the 4th to the 10th, a wish for the 8th to the
    // 12th gives three sentences, and the days beyond are passed over silently.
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

// The service is built from clock_, so clock_ must stay declared before service_: members are
// initialized in the order of their declaration.
WeatherSkill::WeatherSkill(SkillIO &io, WeatherAddresses addresses)
    : io_(io)
    , clock_(io.clock())
    , service_(clock_, std::move(addresses))
    , question_(io) {}

// Replaces only the message of an error. The code stays, because moveTo() and tell() still decide
// by it.
Task<Result<Forecast>> WeatherSkill::find(QString city) {
    auto forecast = co_await service_.forecast(city);
    if (!forecast)
        forecast.error().message =
            forecast.error().code == Error::Code::notFound
                ? localized("Non trovo %1.", "I can't find %1.").arg(city)
                : localized("Il meteo non risponde.", "The weather service isn't answering.");
    co_return forecast;
}

/// The user's own city, also when the weather service can't confirm it now.
Task<DeedOutcome> WeatherSkill::moveTo(QString city) {
    const auto forecast = co_await find(city);
    if (!forecast && forecast.error().code == Error::Code::notFound)
        co_return DeedOutcome{forecast.error().message, forecast.error().message,
                              DeedOutcome::Kind::notFound};
    // The service's own form of the name is preferred; without an answer the name is stored as it
    // was given.
    const QString found = forecast ? forecast->city : city;
    Settings::shared().setWeatherCity(found);
    const QString text = localized("Ok, la tua città è %1.", "Okay, your city is %1.").arg(found);
    co_return DeedOutcome{text, text};
}

void WeatherSkill::askForCity(const std::optional<QString> &day) {
    // The day is captured by value, as the reply comes after this call has returned.
    question_.ask(whichCity(), [=, this](const UserWords &words) {
        if (!words.areForThis() || isOneOf<intent::Cancel, intent::Dismiss>(words.intent))
            return OpenMatter::Reception::notMine;
        const Request said(words.text);
        if (isOneOf<intent::Deny>(words.answer) || said.words().isOneOf(V::skipQuestion)) {
            io_.speak(localized("Ok.", "Okay."), SpeechKind::answer);
            return OpenMatter::Reception::answered;
        }
        // A mere "yes" names no city, so the question is put again with the same day.
        if (isOneOf<intent::Approve>(words.answer) ||
            said.words().trim(V::placeMarkers).isOneOf(V::noCities)) {
            askForCity(day);
            return OpenMatter::Reception::askedBack;
        }
        const bool isOther = // "next song"
            !isOneOf<intent::Ask, intent::None, intent::SmallTalk, intent::Weather>(words.intent);
        // A reply that is a weather request with a city stands as it is; any other text is read as
        // the continuation of a request for the awaited day.
        const auto *const whole = std::get_if<intent::Weather>(&words.intent); // "I live in Paris"
        const auto request = whole && whole->city
                                 ? std::optional(words.intent)
                                 : IntentParser::sequel(words.text, intent::Weather{{}, day}, true);
        if (isOther || !request)
            return OpenMatter::Reception::notMine;
        auto weather = std::get<intent::Weather>(*request);
        // A day in the reply wins. After a question about tomorrow, "Paris on Sunday" means
        // Sunday, and "Paris" alone means tomorrow.
        weather.day = weather.day ? weather.day : day;
        weather.isHome = false; // it becomes theirs, but first they hear what they have asked for
        // Set before onCity, so that a tell() started from there finds it.
        ownCity_ = weather.city;
        onCity(words.text, weather);
        return OpenMatter::Reception::answered;
    });
}

Task<DeedOutcome> WeatherSkill::tell(deed::Weather asked, bool isForBrain) {
    using Kind = DeedOutcome::Kind;
    QString home = Settings::shared().weatherCity().trimmed();
    if (home.isEmpty())
        home = knownHome();
    // A city in the request comes first, then the home, then the last one found. The result may
    // still be empty.
    const QString city = asked.city.value_or(home.isEmpty() ? lastCity_ : home).trimmed();
    if (asked.isHome && !city.isEmpty()) {
        const DeedOutcome moved = co_await moveTo(city);
        // The user hears only the confirmation. A brain gets the forecast too, unless the city
        // wasn't found.
        if (!isForBrain || moved.kind != Kind::done)
            co_return moved;
        io_.speak(moved.text, SpeechKind::answer); // a brain may have taken any city for theirs
    }
    if (city.isEmpty() && isForBrain)
        co_return DeedOutcome{
            localized("Chiedi all'utente quale sia la sua città, poi dammela in home.",
                      "Ask the user which city is theirs, then give it as home."),
            whichCity(), Kind::askedBack};
    if (city.isEmpty()) {
        askForCity(asked.day);
        co_return DeedOutcome{.text = "the user was asked for the city", .kind = Kind::askedBack};
    }
    // Taken out before the request is awaited, so the reply counts for one call only, even if that
    // fails. A call about another city doesn't make that one the home.
    const bool isOwnCity = std::exchange(ownCity_, {}) == city;
    const auto forecast = co_await find(city);
    if (forecast)
        lastCity_ = forecast->city;
    if (forecast && isOwnCity)
        Settings::shared().setWeatherCity(forecast->city);
    const QDate today = clock_.now().date();
    const auto text = forecast ? answer(*forecast, asked.day, today)
                               : Result<QString>(std::unexpected(forecast.error()));
    const QString sentence = text ? *text : text.error().message;
    // The report has the sentence first and then a line for each day, also when the wanted date
    // was not understood: with seven days, eight lines.
    QStringList report{sentence};
    if (forecast)
        for (const WeatherDay &one : forecast->days)
            report += WeatherTexts::day(forecast->city, one, today);
    co_return DeedOutcome{report.join('\n'), sentence,
                          text ? Kind::done : DeedOutcome::kindOf(text.error().code)};
}

} // namespace vebo
