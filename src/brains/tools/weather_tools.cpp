#include "brains/tools/tool_families.h"

namespace vebo {

ToolFamily weatherTools() {
    return {
        {.name = "weather",
         .description =
             {"Meteo: condizioni attuali e previsioni fino a 7 giorni (city facoltativa: "
              "altrimenti quella dell'utente; day: today, tomorrow, un giorno della "
              "settimana o YYYY-MM-DD)",
              "Weather: current conditions and up to 7 days of forecast (city optional: "
              "otherwise the user's; day: today, tomorrow, a weekday or YYYY-MM-DD)"},
         .parameters = {{"city"}, {"day"}},
         .deed =
             [](const ToolArgs &args) {
                 return MadeDeed(deed::Weather{args.string("city"), args.string("day")});
             }},
    };
}

} // namespace vebo
