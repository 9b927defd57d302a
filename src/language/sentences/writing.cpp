#include "language/sentences/phrasing.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

template <typename Case>
Match holding(const Found &found) {
    return Case{found["text"].written()};
}

/// A "thanks" at its end belongs to it, unlike in other requests.
Match type(const Found &found) {
    return intent::Write{found["dictated"].toEndOfRequest().written()};
}

/// "A note to Anna" is a text, and none that is to be kept. "My shopping list" has yet to be told.
Match note(const Found &found) {
    constexpr V::Phrase addressing[] = {"a", "ad", "al", "alla", "per", "to", "for"};
    static const Phrasing untold("<mio> {word} [{word}]", "my {word} [{word}]");
    const Words text = found["text"];
    return isOneOf(text[0], addressing) || untold.fits(text) ? Match()
                                                             : holding<intent::Note>(found);
}

Match forgetAll(const Found &) {
    return intent::Forget{"everything"};
}

Match runShortcut(const Found &found) {
    return intent::RunShortcut{found["text"].written()};
}

constexpr Sentence table[] = {
    {"(digita|detta|scrivi|scrivimi|scrivi testualmente) [qui|qua] {dictated}",
     "(type [in|out]|dictate|write [exactly]) [here] {dictated}", type},

    {"(ricorda|ricordati|tieni a mente|memorizza|segnati|sappi) che {text}",
     "(remember|keep in mind|don t forget) that {text}", holding<intent::Remember>},
    {"(dimentica|dimenticati|scordati) [di] (tutto [quanto|quello che sai]|quello che sai) [(di|su "
     "di) me]|(cancella|elimina) [tutto] quello che (sai|ricordi) [(di|su di) me]|(cancella|svuota|"
     "azzera) (la tua memoria|[tutti] i tuoi ricordi)",
     "forget (everything|all [of it]) [[that] you know] [about me]|forget what you know [about me]|"
     "(delete|erase|clear) (everything|all [[my|the] data]|what) [that] you (know|remember) [about "
     "me]|(wipe|clear|erase|empty|reset|delete) your (memory|memories) [of me]",
     forgetAll},
    {"(dimentica|dimenticati|scordati) (che|di) {text}|(dimentica|scordati) {text}",
     "forget (that|about) {text}", holding<intent::Forget>},

    {"prendi nota [che|di] {text}|(prendi|scrivi|fai|crea) (un appunto|una nota) {text}|"
     "nuova nota {text}|(annota|appunta) [che] {text}|nota {text}",
     "(take|make) a note [that|to|of] {text}|write a note [that] {text}|note (that|down|to self) "
     "{text}|"
     "write down that {text}|(write|jot) down {text}",
     note},

    {"(esegui|avvia|lancia|fai partire) [il] comando rapido {text}|comando rapido {text}|"
     "esegui la scorciatoia {text}",
     "(run|start) [the] shortcut {text}", runShortcut},
};

} // namespace

const Sentences writing = table;

} // namespace vebo::sentences
