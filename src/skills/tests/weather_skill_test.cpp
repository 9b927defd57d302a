/*
 * Asks WeatherSkill for forecasts and compares its sentences, and the request lines it sends, with
 * what is expected. One local server plays both services: the city search gives coordinates, and
 * the forecast is then fetched for them. Tests swap status, cities or forecast between calls,
 * which only shows once the skill sends a new request. Where no city is known the skill asks for
 * one, and the tests hand the user's reply to io.matter.
 */
#include "skills/weather/weather_skill.h"

#include "language/intent_parser.h"
#include "model/settings.h"
#include "model/tests/fake_skill_io.h"
#include "testing/http_server.h"
#include "testing/manual_clock.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

class WeatherRequests : public ::testing::Test {
protected:
    // The settings outlive each test, so a home city or language left by an earlier one is cleared
    // first.
    WeatherRequests() {
        Settings::shared().setLocaleID("en-US");
        Settings::shared().setWeatherCity({});
    }

    void answer(const QByteArray &request, QTcpSocket &connection) {
        // Only the request line is kept, such as "GET /cities?… HTTP/1.1"; its path decides which
        // JSON goes back.
        const QByteArray line = request.split('\r').first();
        requests += line;
        const QByteArray body = line.contains("/cities") ? cities : forecast;
        connection.write("HTTP/1.1 " + status + "\r\nContent-Length: " +
                         QByteArray::number(body.size()) + "\r\n\r\n" + body);
    }
    QString say(std::optional<QString> city, std::optional<QString> day = {}) {
        return runTask(skill.tell({city, day}, true)).answer.value_or("");
    }

    QByteArrayList requests;
    QByteArray status = "200 OK";
    QByteArray cities = R"({"results": [{"name": "Rome", "latitude": 41.9, "longitude": 12.5}]})";
    // The daily arrays run in parallel: index 0 is the clock's today, index 1 tomorrow. The values
    // test rounding: 11.6 becomes 12, -1.7 becomes -2, and -0.4 becomes 0 without a minus sign.
    QByteArray forecast = R"({
        "current": {"temperature_2m": 11.6, "weather_code": 0},
        "daily": {"time": ["2026-03-05", "2026-03-06", "2026-03-07"],
                  "weather_code": [3, 61, 73],
                  "temperature_2m_min": [7.6, -0.4, -12],
                  "temperature_2m_max": [15.2, 4, -1.7],
                  "precipitation_probability_max": [70, 0, 80]}})";
    HttpServer server{
        [this](const QByteArray &request, QTcpSocket &connection) { answer(request, connection); }};
    ManualClock clock; // Thursday, March 5
    FakeSkillIO io{clock};
    // Comes last because it takes io and the server's addresses, which must exist before it and
    // outlive it.
    WeatherSkill skill{io, {server.url("/cities"), server.url("/forecast")}};
};

TEST_F(WeatherRequests, AreAnswered) {
    // Tomorrow's 0% chance is left out of the sentence, and the 80% of March 7 is a chance of snow
    // because that day's code means snow. "domani" is understood under the English locale too.
    struct {
        const char *day, *english, *italian;
    } const cases[] = {
        {"", "Rome now: 12 degrees, clear; today 8 to 15 degrees, 70% chance of rain.",
         "A Rome adesso ci sono 12 gradi, sereno; oggi da 8 a 15 gradi, pioggia al 70%."},
        {"domani", "Rome tomorrow: rain, 0 to 4 degrees.",
         "A Rome domani: pioggia, da 0 a 4 gradi."},
        {"2026-03-07", "Rome Saturday, March 7: snow, -12 to -2 degrees, 80% chance of snow.",
         "A Rome sabato 7 marzo: neve, da -12 a -2 gradi, neve all'80%."},
        {"next week", "I only have a 7-day forecast.", "Ho previsioni solo per 7 giorni."},
    };
    for (const auto &[day, english, italian] : cases) {
        // An empty day stands for a request that names none, which is answered with the weather
        // now and today's range.
        const auto wanted = *day ? std::optional<QString>(day) : std::nullopt;
        Settings::shared().setLocaleID("en-US");
        EXPECT_EQ(say("Rome", wanted), english);
        Settings::shared().setLocaleID("it-IT");
        EXPECT_EQ(say("Rome", wanted), italian);
    }
    // Four cases in two languages make eight calls, yet only one city search and one forecast go
    // out. A change of language or day therefore reuses what was fetched.
    EXPECT_EQ(requests.size(), 2) << "one forecast serves them all";
}

TEST_F(WeatherRequests, AreForTheUsersCityWhenTheyNameNone) {
    // With no city in the request or the settings the skill has to ask, and it sends nothing
    // before it knows.
    EXPECT_EQ(say({}), "Which city? Say “weather in…”.");
    EXPECT_TRUE(requests.isEmpty());
    skill.knownHome = [] { return QString("Leeds"); };
    say({});
    EXPECT_TRUE(requests.takeFirst().startsWith("GET /cities?name=Leeds&"));
    // Takes the known home away again, so that the next lines depend on the settings alone.
    skill.knownHome = [] { return QString(); };
    say("Paris");
    EXPECT_EQ(Settings::shared().weatherCity(), "") << "only asked for once";
    // The city is confirmed under the name the service returns: "Roma" goes in, "Rome" comes out.
    // Because isHome is set, the request without a city below finds it.
    const auto moved = runTask(skill.tell({.city = "Roma", .day = {}, .isHome = true}, false));
    EXPECT_EQ(moved.answer, "Okay, your city is Rome.");
    EXPECT_TRUE(say({}).startsWith("Rome now"));
}

TEST_F(WeatherRequests, AreGivenUpInsteadOfNamingACity) {
    for (const char *said : {"never mind", "lascia stare", "next song"}) {
        // Asking without a city opens the matter that the next line answers. Each phrase needs its
        // own question.
        runTask(skill.tell({}, false));
        EXPECT_EQ(io.matter->take({.text = said,
                                   .intent = IntentParser::parse(said),
                                   .place = UserWords::Place::last}),
                  OpenMatter::Reception::notMine)
            << said;
    }
    EXPECT_TRUE(requests.isEmpty());
}

TEST_F(WeatherRequests, GoOnWithTheCityInAnyAnswerThatNamesOne) {
    QStringList cities;
    skill.onCity = [&](const QString &, const deed::Weather &asked) {
        cities += asked.city.value_or("?") + (asked.isHome ? " is home" : "");
    };
    for (const auto &[said, meant] : {std::pair("no", ""),
                                      {"none", ""},
                                      {"yes", ""},
                                      {"Paris", "Paris"},
                                      {"weather in Paris", "Paris"},
                                      {"I live in Paris", "Paris"},
                                      {"che tempo fa a Parigi", "Parigi"},
                                      {"sono a Parigi", ""}}) {
        cities.clear();
        runTask(skill.tell({}, false));
        // The phrase is parsed twice, as a request of its own and as the answer to an open
        // question. A bare "Paris" is meant for the second reading, "weather in Paris" also makes
        // sense in the first.
        io.matter->take({.text = said,
                         .intent = IntentParser::parse(said),
                         .answer = IntentParser::parse(said, {.awaitingAnswer = true}),
                         .place = UserWords::Place::last});
        EXPECT_EQ(cities.join(' '), meant) << said;
    }
}

TEST_F(WeatherRequests, NameTheCityAndNothingElse) {
    say("Sant'Agata & Co #1+1");
    ASSERT_EQ(requests.size(), 2);
    // Unescaped, "&" would start another parameter, "#" would end the query, and "+" could be read
    // as a space.
    EXPECT_EQ(requests[0],
              "GET /cities?name=Sant%27Agata%20%26%20Co%20%231%2B1&count=1&language=en "
              "HTTP/1.1");
    EXPECT_TRUE(requests[1].startsWith("GET /forecast?latitude=41.9&longitude=12.5&"));
}

TEST_F(WeatherRequests, FindTheCityInItsState) {
    // Both results share a name, so only admin1 can tell them apart. "paris, texas" searches for
    // "paris" and picks the second result, hence latitude 33.7 in the forecast request. A state
    // that no result has, like Atlantis, gives plain Paris.
    cities = R"({"results": [
        {"name": "Paris", "country": "France", "latitude": 48.9, "longitude": 2.3},
        {"name": "Paris", "country": "USA", "admin1": "Texas", "latitude": 33.7, "longitude": 4}]})";
    EXPECT_TRUE(say("paris, texas").startsWith("Paris, Texas now"));
    ASSERT_EQ(requests.size(), 2);
    EXPECT_TRUE(requests[0].startsWith("GET /cities?name=paris&"));
    EXPECT_TRUE(requests[1].startsWith("GET /forecast?latitude=33.7&"));
    EXPECT_TRUE(say("Paris, Atlantis").startsWith("Paris now"));
}

TEST_F(WeatherRequests, GiveABrainTheWholeForecast) {
    // The answer covers the day that was asked for, while the text carries the other days as well,
    // here March 7.
    const DeedOutcome outcome = runTask(skill.tell({"Rome", "tomorrow"}, true));
    EXPECT_EQ(outcome.answer, "Rome tomorrow: rain, 0 to 4 degrees.");
    EXPECT_TRUE(outcome.text.contains("Rome Saturday, March 7: snow"));
}

TEST_F(WeatherRequests, SayWhenThereIsNoForecast) {
    // Nothing at all, an array, an object without data, and a number where a date string belongs
    // must each end in the same sentence. The good forecast is put back after each one.
    for (const QByteArray broken : {"", "[]", "{}", R"({"current": {}, "daily": {"time": [3]}})"}) {
        const QByteArray whole = std::exchange(forecast, broken);
        EXPECT_EQ(say("Rome"), "The weather service isn't answering.");
        forecast = whole;
    }
    status = "500 Oops";
    EXPECT_EQ(say("Rome"), "The weather service isn't answering.");
    status = "200 OK";
    EXPECT_TRUE(say("Rome").startsWith("Rome now")) << "a failure isn't kept";
    // Half an hour is enough for the stored weather to expire. Otherwise the new city answer,
    // which has no results, would never be seen.
    clock.advance(30min);
    cities = R"({"generationtime_ms": 1})";
    EXPECT_EQ(say("Rome"), "I can't find Rome.");
}

} // namespace
