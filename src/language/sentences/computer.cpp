#include "language/sentences/sentence.h"
#include "language/sentences/switches.h"

namespace vebo::sentences {

template <bool on>
static Match turn(const Found &found) {
    return Switches::turn(found["switch"], on);
}

template <bool on>
static Match dark(const Found & /*found*/) {
    return intent::DarkMode{on};
}

static constexpr Sentence table[] = {
    {"(<accendi>|metti) {switch}",
     "<turn on> {switch}|(turn|switch|put) {switch} [back] on [again]|"
     "{switch} on",
     turn<true>},
    {"<spegni> {switch}|esci (dalla|dallo) {switch}",
     "<turn off> {switch}|(turn|switch|put) {switch} [back] off [again]|{switch} off|"
     "(exit|leave) {switch}",
     turn<false>},

    {"blocca [<il computer>]", "lock [<the computer>]", is<intent::LockScreen{}>},
    {"", "(sleep|put) display [to sleep]|put the (display|screen|monitor) to sleep",
     is<intent::SleepDisplay{}>},

    {"quanta (batteria|carica) [mi] [ho|resta|rimane|manca|c e|e rimasta]|"
     "[livello|stato|percentuale] [della|di] (batteria|carica)|(come sta|com e|"
     "come siamo messi con|a quanto sta|a (quanto|che livello) e) la batteria|"
     "quanto e (carica|carico) (la batteria|<il computer>)|quanta (carica|batteria) ha "
     "(la batteria|<il computer>)|(la batteria|<il computer>) e (carica|scarica|carico|scarico)",
     "[what s|what is] [the|my] (battery|charge) [level|status|percentage|life] [at|like|now]|"
     "how much (battery|charge|power) [life] [do (i|we) have|have (i|we) got|is|is there] "
     "[left|remaining]|(how s|how is|how full is|check|show [me]) [the|my] battery "
     "[level|status|life|doing]|is [the|my] battery (low|full|charged|ok|okay|good|empty|dying)|"
     "what percentage is [the|my] battery [at]",
     is<intent::Battery{}>},

    {"[metti|passa (a|al|alla)] [la|il] (modalita|tema) (scura|scuro|notte|notturna)",
     "[(switch|go|change|put it) (to|into|in)|use|go] [the] (dark|night) (mode|theme)", dark<true>},
    {"[metti|passa (a|al|alla)] [la|il] (modalita|tema) (chiara|chiaro)",
     "[(switch|go|change) (to|into)|use|go] [the] (light|day) (mode|theme)", dark<false>},
    {"(cambia|inverti) [il] tema", "(toggle|change) [the] (dark mode|theme)",
     [](const Found &) -> Match { return intent::DarkMode{std::nullopt}; }},
    {"[metti] non disturbare|non disturbarmi|modalita concentrazione",
     "(do not|don t) disturb [me]", is<intent::Focus{true}>},

    {"(alza|aumenta) [<un po>] <la luminosita> [<un po>]|[metti] piu luminosita|"
     "<la luminosita> (su|piu alta)|[<rendi>] [<lo schermo>] [<un po>] piu "
     "(luminoso|chiaro|luminosa)|"
     "<lo schermo> e troppo (scuro|buio)",
     "(turn up|increase|raise) <the brightness> [<a bit>]|turn <the brightness> up [<a bit>]|"
     "brightness up|make <the screen> [<a bit>] brighter|brighten <the screen> [<a bit>]|"
     "[<a bit>] brighter [screen]|more brightness|<the screen> [is] too (dark|dim)",
     is<intent::Brightness{true}>},
    {"(abbassa|diminuisci|riduci) [<un po>] <la luminosita> [<un po>]|[metti] meno luminosita|"
     "<la luminosita> (giu|piu bassa)|[<rendi>] [<lo schermo>] [<un po>] (meno "
     "(luminoso|chiaro|luminosa)|piu scuro)|<lo schermo> e troppo (luminoso|chiaro)",
     "(turn down|decrease|reduce|lower|dim) <the brightness> [<a bit>]|"
     "turn <the brightness> down [<a bit>]|brightness down|"
     "make <the screen> [<a bit>] (dimmer|darker)|[<a bit>] dimmer|less brightness|<the screen> is "
     "too bright",
     is<intent::Brightness{false}>},
};

const Sentences computer = table;

} // namespace vebo::sentences
