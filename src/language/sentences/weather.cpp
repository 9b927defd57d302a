#include "language/sentences/places.h"
#include "language/sentences/sentence.h"
#include "language/sentences/values.h"

namespace vebo::sentences {

namespace {

Match weather(const Found &found) {
    return intent::Weather{cityNamed(found["city"] ? found["city"] : found["capitals"]),
                           dayNamed(found["day"])};
}

constexpr Sentence table[] = {
    {"che tempo (fa|c e|fara|ci sara|avremo) [<li>] [<adesso>] [[per] {day}] [<li>] [<adesso>]|"
     "[per] {day} che tempo (fa|fara|c e|ci sara) [<li>]|"
     "(com e|come e|come sara|com era|<mostra>|qual e|quali sono|controlla|voglio sapere|dammi) "
     "<il meteo> [<li>] [<adesso>] [[per|di] {day}] [<li>] [<adesso>]|"
     "<il meteo> [<li>] [<adesso>] [[per|di] {day}] [<li>] [<adesso>]|"
     "<il meteo> {capitals} [<adesso>] [[per|di] {day}]|"
     "(che temperatura (c e|fa|ci sara)|quanti gradi (ci sono|fanno)|quanto (fa caldo|fa freddo)) "
     "[<li>] [<adesso>] [[per] {day}] [<li>]",

     "(what s|what is|whats|how s|how is|hows|what will|how will|<show>|i (need|want) [to know]|"
     "do you know|get [me]|what does|check|do you have) [what|how] <the weather> "
     "[be|is|looks|look|looking|doing|going to be|gonna be|will be] [like] "
     "[<there>] [<now>] [[for|on] {day}] [<there>] [<now>]|"
     "<the weather> [<there>] [<now>] [[for|on] {day}] [<there>] [<now>]|"
     "<the weather> {capitals} [<now>] [[for|on] {day}]|"
     "[<show>|what s|what is|how s|how is] {day} [s] (weather|forecast|temperature) [forecast] "
     "[like] "
     "[<there>]|"
     "what (is|will) the temperature [be|going to be] [<there>] [<now>] [[for|on] {day}] [<there>]",
     weather},
    {"[la] mia citta [adesso|ora] e [adesso|ora] {city}|(imposta|metti|usa|salva) {city} come "
     "[la] mia citta [del meteo]|(cambia|imposta) [la] [mia] citta [del meteo] (in|a|su) {city}",
     "my [home|weather] (city|town) is [now] {city}|(set|change) (my|the) [home|weather] "
     "(city|town) to {city}|(set|make|use|save) {city} [as] my [home|weather] (city|town)",
     [](const Found &found) -> Match {
         return intent::Weather{.city = cityNamed(found["city"]), .day = {}, .isHome = true};
     }},
};

} // namespace

const Sentences weather = table;

} // namespace vebo::sentences
