/*
 * Declares the weather tool, with its descriptions in Italian and English, and turns a call's
 * arguments into a weather deed that also tells whether the city is the user's own.
 */
#include "brains/tools/tool_families.h"

namespace vebo {

ToolFamily weatherTools() {
    return {
        {.name = "weather",
         .description =
             {"Meteo: condizioni attuali e previsioni fino a 7 giorni (city facoltativa: "
              "altrimenti quella dell'utente; home salva la città dell'utente, quando la dice; "
              "day: today, tomorrow, un giorno della "
              "settimana o YYYY-MM-DD)",
              "Weather: current conditions and up to 7 days of forecast (city optional: "
              "otherwise the user's; home keeps the user's own city, when they name it; day: "
              "today, tomorrow, a weekday or YYYY-MM-DD)"},
         .parameters = {{"city"}, {.name = "day", .isTime = true}, {"home"}},
         .deed =
             [](const ToolArgs &args) {
                 const auto city = args.string("city"); // which some only mark as the user's
                 const auto home = args.value("home").toBool() ? city : args.string("home");
                 // A home that differs from the city asked for is dropped: city "Rome" with home
                 // "Milan" gives Rome, not marked as home. Without a city, the home stands in for
                 // it.
                 const bool isHome = home && (!city || *city == *home);
                 return MadeDeed(deed::Weather{isHome ? home : city, args.day("day"), isHome});
             }},
    };
}

} // namespace vebo
