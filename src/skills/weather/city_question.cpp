/*
 * Asks for the city that a weather request lacks and makes the request whole with the reply. ask()
 * keeps the day, answer() joins it with the city and passes the result to onAnswer, and
 * takeAnswer() then tells once whether a city came from this reply.
 */
#include "skills/weather/city_question.h"

#include "base/text.h"
#include "language/intent_parser.h"
#include "language/vocabulary/time.h"
#include "language/words.h"

namespace vebo {

QString CityQuestion::line() {
    return localized("Per quale città? Di' «che tempo fa a…».", "Which city? Say “weather in…”.");
}

void CityQuestion::ask(const std::optional<QString> &day) {
    day_ = day;
    Question::ask(line());
}

OpenMatter::Reception CityQuestion::answer(const UserWords &words) {
    if (!words.areForThis())
        return Reception::notMine;
    const Request said(words.text);
    // A reply that names no real city puts the same question again, with the day kept.
    if (said.words().trim(V::placeMarkers).isOneOf(V::noCities)) {
        ask(day_);
        return Reception::askedBack;
    }
    // The reply is read as the sequel to a request that has the day but no city. If it doesn't
    // fit, it is left to others.
    const auto request = IntentParser::sequel(words.text, intent::Weather{{}, day_}, true);
    if (!request)
        return Reception::notMine;
    const auto &weather = std::get<intent::Weather>(*request);
    // Set before the callback, so that takeAnswer() already works while onAnswer runs.
    city_ = weather.city;
    onAnswer(words.text, weather);
    return Reception::answered;
}

} // namespace vebo
