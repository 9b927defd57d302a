
/*
 * Answers questions about the weather and sets the home city, both as an intent::Weather. Three
 * rows lead to weather, which picks a place and a day from the slots; the fourth leads to
 * homeCity, which marks the intent with isHome. Both refuse with std::nullopt when the words in a
 * slot don't fit, since the patterns alone accept too much: "tempo" is also cooking time, and a
 * city's name may be cut short.
 */
#include "language/sentences/places.h"
#include "language/sentences/sentence.h"
#include "language/sentences/values.h"
#include "language/vocabulary/time.h"

namespace vebo::sentences {

namespace {

/// "Isle" of "Isle of Wight" isn't.
bool isWholeName(const Words &place, const Words &sentence) {
    // A place may be followed by nothing or by a day, even one joined with "di". Any other word
    // after "of" or "di" shows that the slot took just the beginning of a longer name.
    constexpr V::Phrase joining[] = {"of", "di"};
    const Words rest = sentence.behind(place).after(joining);
    return !rest || isOneOf(rest[0], V::dayWords);
}

// Needs no slot at all: without a place or a day it gives a Weather with both empty.
Match weather(const Found &found) {
    const Words city = found["city"], known = found["known place"];
    // The rows fill different slots depending on how surely the words are a place; the first one
    // filled in this order is used.
    const Words place = city ? city : known ? known : found["capitals"];
    constexpr V::Phrase cooking[] = {"tempo di", "dammi il tempo di"}; // "… cottura"
    // Day words such as "tomorrow" pass, while "january 5th" is refused whether or not a place was
    // named.
    if (isDate(found["day"])) // for which there may be no forecast
        return std::nullopt;
    // The cooking phrases are tested only along with a place: in "tempo di cottura" the word after
    // "di" would be taken for a city. Without a place there is nothing to mistake.
    if (place && (!isWholeName(place, found.sentence()) || found.sentence().prefix(cooking)))
        return std::nullopt;
    // Words listed in noCities can land in a place slot without being a city. They are treated as
    // if no place had been said, so that cityNamed doesn't get them.
    const bool isOwnCity = !place || place.isOneOf(V::noCities);
    return intent::Weather{isOwnCity ? std::nullopt : cityNamed(place), dayNamed(found["day"])};
}

} // namespace

// Also refuses a country, which can't be a home city, and words that merely begin with an entry of
// noCities. This is stricter than weather, which compares the whole place and falls back to the
// user's own city.
Match homeCity(const Found &found) {
    const Words city = found["city"] ? found["city"] : found["known city"];
    if (isCountry(city) || city.prefix(V::noCities))
        return std::nullopt;
    // The day stays empty: the intent stores a place and asks for no forecast in particular.
    return intent::Weather{.city = cityNamed(city), .day = {}, .isHome = true};
}

namespace {

// In the temperature row everything but the word itself is optional, so "temperature" alone is a
// full question. In the home city row, orders such as "set my city to ..." take any {city}, but
// statements such as "i live in ..." need a {known city}, because their wording says less about
// what the user wants.
constexpr Sentence table[] = {
    {"[[per] {day}] che (tempo|clima) (fa|c e|fara|ci sara|avremo|e previsto) <li e quando>|"
     "[com e|come e|come sara|com era|<mostra>|qual e|quale sara|quali sono|controlla|"
     "voglio sapere] <il meteo> <li e quando>|(dammi|mi serve|mi dai|dai|trova) <le previsioni> "
     "<li e quando>|<il meteo> {capitals} [<adesso>] [[per|di] {day}]|(che temperatura "
     "(c e|fa|fara|ci sara)|quanti gradi (ci sono|ci saranno|fanno|fa)|quanto (fa|fara|sara) "
     "(caldo|freddo)) <li e quando>",

     "(what s|what is|how s|how is|what will|how will|<show>|i (need|want) [to know]|do you "
     "know|get [me]|what does|check|do you have) [what|how] <the weather> "
     "[be|is|looks|look|looking|doing|(going|supposed) to be|gonna be|will be] [like] "
     "<there and then>|(is|will) <the weather> [be|going to "
     "be] (nice|good|bad|sunny|warm|cold|hot) [<here>|in {city}] [<now>] [[on] {day}] [in {city}]|"
     "<the weather> <there and then>|[<show>|what s|what is|how s|how is] {day} [s] "
     "(weather|forecast|temperature) [forecast] [like] [<there>]",
     weather},
    // A yes or a no would say less than the forecast does.
    {"[{day}|(a|ad|in) {known place}] (piove|piovera|verra a piovere|nevica|nevichera|sta "
     "(piovendo|nevicando)) <li e quando>|[{day}] <fa caldo> ((a|ad) {city}|in {known "
     "place}|fuori|<adesso>|{day}) [<adesso>] [{day}] [(a|ad|in) {city}]|"
     "([mi] (serve|servira)|(devo|dovrei|mi conviene) (prendere|portare|mettere|mettermi|uscire "
     "con)|(ho|avro) bisogno (di|dell)) <l ombrello> <li e quando>",

     "(is it [still]|will it|could it|(is it|it s) (going to|gonna|supposed to|likely to)) [be] "
     "(rain|raining|rainy|snow|snowing|hail|storm) <there and then>|(is it|will it be) "
     "[very|really] (sunny|windy|cloudy|foggy|stormy) <there and then>|[is there] [any] "
     "[chance of] (rain|snow) {day}|is (rain|snow) (expected|in the forecast) [[for] {day}]|"
     "(is it|will it be|is it (going to|gonna) "
     "be) [very|really|too] (cold|hot|warm|sunny|windy|cloudy|chilly|humid|foggy|wet|dry|nice|"
     "freezing) (<here>|in {known place}|in {city} (<now>|{day})|<now>|[on] {day}) "
     "<there and then>|(how (hot|cold|warm|humid|windy)|what temperature|how many degrees) "
     "(is it|will it (be|get)|is it going to (be|get)) <there and then>|(will there be|is there "
     "going to be|(what s|what is) the chance of) [any] (rain|snow|sun|wind|fog|hail) "
     "<there and then>|is there [a|any] (rain|snow|storm) (coming|expected) <there and then>|"
     "(do|will|should) i [have to|need to] (need|bring|take|wear|carry) <an umbrella> [with me] "
     "[<now>] [{day}] [in {city}]",
     weather},
    // Of a place alone: "the temperature of the sun"
    {"[che|quale|qual e la|com e la|la] temperatura [massima|minima] [c e] "
     "[(a|ad) {city}|in {known place}|fuori] [<adesso>] [[di|per] {day}]",
     "[(what (is|will|s)|tell me|give me|how is|how s) the] [current|outside] (temperature|temp) "
     "[be|going to be|like] [(in|at|near) {city}|<here>] [<now>] [[for|on] {day}] [in {city}] "
     "[<now>]",
     weather},
    {"[la] mia citta [adesso|ora] e [adesso|ora] {known city}|(imposta|metti|usa|salva) {city} "
     "come [la] mia citta [del meteo]|(cambia|imposta) [la] (mia citta|citta del meteo) (in|a|su) "
     "{city}|[adesso|ora] (vivo|abito|mi sono (trasferito|trasferita)) [adesso|ora] (a|ad) {known "
     "city}",
     "my [home|weather] (city|town) is [now] {known city}|(set|change) (my [home]|the weather) "
     "(city|town) to {city}|(set|make|use|save) {city} [as] my [home|weather] (city|town)|"
     "[now] i ([now] live in|m living in|am living in|[have|ve] [just] moved to) {known city} "
     "[now]",
     homeCity},
};

} // namespace

const Sentences weather = table;

} // namespace vebo::sentences
