#include "language/sentences/places.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

/// Named as the desktop's programs are looked for.
template <typename Case>
static Match program(const Found &found) {
    return Case{found["text"].normalized()};
}

static constexpr Sentence table[] = {
    {"<suona> musica <su un servizio>", "<play> [some] music <on a service>",
     [](const Found &) -> Match { return intent::PlayMix{}; }},
    {"(metti|mettimi|metti su|suona|riproduci|ascolta|fammi (sentire|ascoltare)) {text}",
     "(play [me]|put on|listen to) {text}",
     [](const Found &found) -> Match {
         return intent::PlayMusic{.what = found["text"].name(), .isOnlyOwned = true};
     }},
    {"(apri|aprimi|avvia|lancia) [<il>] {text}", "(open|launch|start|bring up) [<the>] {text}",
     program<intent::OpenApp>},
    {"(passa a|vai a|torna a|mostra|mostrami) [<il>] {text}",
     "(switch to|go to|go back to|show [me]) [<the>] {text}", program<intent::SwitchToApp>},
    {"(trova|trovami|cerca|dov e|dove sono) [<il>] [<mio>] {text}",
     "(find [me]|where is|where are|where s) [<the>] {text}",
     [](const Found &found) -> Match {
         return intent::FindFiles{found["text"].name(), FileKind::any};
     }},
    {"[la] mia citta e {city}|(vivo|abito|mi sono (trasferito|trasferita)) (a|ad) {city}",
     "my [home] (city|town) is {city}|i ([have|ve] [just] moved to) {city}", homeCity},
    {"(che tempo (fa|fara)|<il meteo>) (a|ad|in) {city} {text}",
     "[what s|what is|how s|what will] <the weather> [be] [like] (in|at|for) {city} {text}",
     [](const Found &found) -> Match {
         return intent::Weather{cityNamed(found["city"]), std::nullopt};
     }},
};

const Sentences likely = table;

} // namespace vebo::sentences
