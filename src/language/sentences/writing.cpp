#include <algorithm>

#include "language/duration_parser.h"
#include "language/own_words.h"
#include "language/sentences/phrasing.h"
#include "language/sentences/sentence.h"
#include "language/text_language.h"
#include "language/vocabulary/conversation.h"
#include "language/vocabulary/overheard.h"
#include "language/vocabulary/time.h"

namespace vebo::sentences {

namespace {

template <typename Case>
Match holding(const Found &found) {
    return Case{found["text"].written()};
}

/// It is none of the small words, nor "yes" or "today".
bool mayBeName(const Words &word) {
    constexpr V::Phrase others[] = {"if",        "because", "maybe", "sorry", "then", "yesterday",
                                    "sometimes", "se",      "forse", "scusa", "poi",  "ieri"};
    const std::initializer_list<V::Phrases> ordinary{
        V::greetings, V::yes, V::no, V::dayWords, V::Overheard::fillers, others};
    return shareOfSmallWords(word.normalized(), Language::english) == 0 &&
           shareOfSmallWords(word.normalized(), Language::italian) == 0 &&
           std::ranges::none_of(ordinary, [&](V::Phrases some) { return isOneOf(word[0], some); });
}

/// "Write happy birthday to Anna", "write Anna I'll be late": a message, which isn't to be typed.
/// Behind "type" and "dictate" any text stands as it is.
bool isSaidToSomebody(const Found &found) {
    const std::string_view verb = found.sentence()[0];
    const bool isEnglish = verb == "write";
    if (!isEnglish && !verb.starts_with("scriv"))
        return false;
    const Words said = found["dictated"];
    if (!isEnglish && said[0] == "all") // which begins any text in English
        return true;
    static const Phrasing greeting(
        "(ciao|grazie|auguri [di buon compleanno]|buon compleanno|buongiorno|buonanotte) "
        "(a|ad|al|alla|ai|alle) [mio|mia] {word} [{word} [{word}]]",
        "(hello|hi|thanks|happy birthday|good (morning|night)) to [my] {word} [{word}]");
    constexpr V::Phrase everybody[] = {"everyone", "everybody", "all", "you", "tutti", "tutte"};
    if (greeting.fits(said) && !said.containsAnyOf(everybody))
        return true;
    constexpr V::Phrase english[] = {"i",  "we",    "she",   "he",     "they",
                                     "it", "happy", "sorry", "please", "congratulations"};
    constexpr V::Phrase italian[] = {"sono",   "ho",   "ti",    "ci",     "non",
                                     "sto",    "che",  "vengo", "arrivo", "torno",
                                     "auguri", "buon", "buona", "scusa",  "scusami"};
    return said.count() > 2 && mayBeName(said.first(1)) &&
           (isOneOf(said[1], isEnglish ? V::Phrases(english) : V::Phrases(italian)) ||
            said.from(1).prefix(V::thanks));
}

/// A "thanks" at its end belongs to it, unlike in other requests.
Match type(const Found &found) {
    if (isSaidToSomebody(found))
        return std::nullopt;
    return intent::Write{found["dictated"].toEndOfRequest().written()};
}

/// "A note to Anna" is a text, and none that is to be kept. "My shopping list" has yet to be told.
Match note(const Found &found) {
    constexpr V::Phrase naming[] = {"called", "named", "titled"};
    static const Phrasing untold(
        "<mio> {word} [{word}]|vocale|{text} con (dentro|scritto) {text}|[di] "
        "quello che {text}",
        "my {word} [{word}]|down|[of] this {word}|(what|everything) (i|she|he|they|you) {text}|the "
        "following|{text} (on|in|to) "
        "(the|my) [{word}] (list|calendar|diary)");
    const Words text = found["text"];
    return isOneOf(text[0], V::prepositions) || isOneOf(text[0], naming) || untold.fits(text)
               ? Match()
               : holding<intent::Note>(found);
}

/// "Remember my code is 12": all that follows the verb.
template <typename Case>
Match ownText(const Found &found) {
    return Case{found.sentence().from(1).written()};
}

/// "Ricordami che …" asks for a reminder.
Match remember(const Found &found) {
    constexpr V::Phrase by[] = {"by"};
    constexpr V::Phrase subjects[] = {"i", "you", "we"};
    const Words text = found["text"];
    const bool isThing = // "that song from yesterday", "that for Anna"
        text.first(2).containsAnyOf(V::prepositions) || text.first(2).containsAnyOf(by) ||
        isOneOf(text.from(1).first(1).text(), subjects);
    const bool isAppointment = // "… that on Thursday at nine I see the dentist"
        text.containsAnyOf(V::dayWords) && DurationParser::clockTime(text.normalized());
    const QString said = text.written();
    const bool tells = !OwnWords({}).addedBy(said).isEmpty() || // unlike "that I'm going"
                       std::ranges::any_of(said, [](QChar letter) { return letter.isDigit(); });
    const bool isFact = text.count() > 1 && tells && !isThing && !isAppointment; // "that I'm going"
    return isFact && found.sentence()[0] != "ricordami" ? holding<intent::Remember>(found)
                                                        : Match();
}

/// "Call me Captain", and neither "a taxi" nor "back"
Match ownName(const Found &found) {
    constexpr V::Phrase others[] = {"back", "later", "soon", "up", "presto", "subito"};
    const Words name = found["bare label"];
    return isOneOf(name[0], V::articles) || isOneOf(name[0], others)
               ? Match()
               : intent::Remember{found.sentence().written()};
}

constexpr Sentence table[] = {
    {"(digita|detta|scrivi|scrivimi|scrivi testualmente) [qui|qua] {dictated}",
     "(type [in|out]|dictate|write [exactly]) [here] {dictated}", type},

    {"(ricorda|ricordati|tieni a mente|memorizza|segnati|sappi) che {text}",
     "(remember|keep in mind|don t forget) that {text}", remember},
    {"", "remember ((my|the) {title} (is|are)|i) {text}", ownText<intent::Remember>},
    {"chiamami {bare label}", "call me {bare label}", ownName},
    {"(dimentica|dimenticati|scorda|scordati) [di] (tutto [quanto|quello che sai]|quello che sai) "
     "[(di|su "
     "di) me]|(cancella|elimina) [tutto] quello che (sai|ricordi) [(di|su di) me]|(cancella|svuota|"
     "azzera) (la tua memoria|[tutti] i tuoi ricordi)",
     "forget (everything|all [of it]) [[that] you know] [about me]|forget what you know [about me]|"
     "(delete|erase|clear) (everything|all [[my|the] data]|what) [that] you (know|remember) [about "
     "me]|(wipe|clear|erase|empty|reset|delete) your (memory|memories) [of me]",
     [](const Found &) -> Match { return intent::Forget{"everything"}; }},
    {"(<annulla>|lascia perdere|dimentica|scorda) il [mio] promemoria (di|per|su|che) {text}",
     "(<cancel>|drop|forget) (my|the) reminder (about|for|of|on|to) {text}",
     [](const Found &found) -> Match {
         return intent::Forget{"promemoria " + found["text"].written()};
     }},
    {"(dimentica|dimenticati|scorda|scordati) (che|di) {text}|(dimentica|scorda|scordati) {text}",
     "forget (that|about) {text}", holding<intent::Forget>},
    {"", "forget (my|the) {text}", ownText<intent::Forget>},

    {"prendi nota [che|di] {text}|(prendi|scrivi|fai|crea) (un appunto|una nota) "
     "[con scritto|che dice|che] {text}|nuova nota {text}|(annota|annotati|appunta|appuntati) "
     "[che] "
     "{text}|nota {text}",
     "(take|make) [a] note [to self] [<saying>|that|to|of] {text}|write a note [<saying>|that] "
     "{text}|(add|create|save|leave) a note <saying> {text}|note [that|down|to self] {text}|"
     "(write|jot) down [that] {text}",
     note},

    {"(esegui|avvia|lancia|fai partire) [il] comando rapido {text}|comando rapido {text}|"
     "esegui la scorciatoia {text}",
     "(run|start) [the] shortcut {text}", holding<intent::RunShortcut>},
};

} // namespace

const Sentences writing = table;

} // namespace vebo::sentences
