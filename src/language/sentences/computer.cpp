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
    {"<spegni> {switch}",
     "<turn off> {switch}|(turn|switch|put) {switch} [back] off [again]|{switch} off", turn<false>},

    {"blocca [<il computer>]", "lock [<the computer>]", is<intent::LockScreen{}>},

    {"quanta (batteria|carica) [mi] [ho|resta|rimane|manca|c e|e rimasta]|"
     "[livello|stato|percentuale] [della|di] (batteria|carica)|quanto e (carica|carico) "
     "(la batteria|<il computer>)|quanta (carica|batteria) ha (la batteria|<il computer>)",
     "[what s|what is] [the|my] (battery|charge) [level|status|percentage|life] [at|like|now]|"
     "how much (battery|charge|power) [life] [do (i|we) have|have (i|we) got|is|is there] "
     "[left|remaining]|is [the|my] battery (low|full|charged|ok|okay|good|empty|dying)",
     is<intent::Battery{}>},

    {"[metti|passa (a|al|alla)] [la|il] (modalita|tema) (scura|scuro|notte|notturna)",
     "[(switch|go|change|put it) (to|into|in)|use|go] [the] (dark|night) (mode|theme)", dark<true>},
    {"[metti|passa (a|al|alla)] [la|il] (modalita|tema) (chiara|chiaro)",
     "[(switch|go|change) (to|into)|use|go] [the] (light|day) (mode|theme)", dark<false>},
    {"[metti] non disturbare", "(do not|don t) disturb [me]", is<intent::Focus{true}>},

    {"(alza|aumenta) [<un po>] <la luminosita> [<un po>]|[<rendi>] [<lo schermo>] [<un po>] piu "
     "(luminoso|chiaro|luminosa)|<lo schermo> e troppo (scuro|buio)",
     "(turn up|increase|raise) <the brightness> [<a bit>]|turn <the brightness> up [<a bit>]|"
     "make <the screen> [<a bit>] brighter|[<a bit>] brighter [screen]",
     is<intent::Brightness{true}>},
    {"(abbassa|diminuisci|riduci) [<un po>] <la luminosita> [<un po>]|[<rendi>] [<lo schermo>] "
     "[<un po>] (meno (luminoso|chiaro|luminosa)|piu scuro)|<lo schermo> e troppo "
     "(luminoso|chiaro)",
     "(turn down|decrease|reduce|lower|dim) <the brightness> [<a bit>]|make <the screen> "
     "[<a bit>] (dimmer|darker)|[<a bit>] dimmer",
     is<intent::Brightness{false}>},
};

const Sentences computer = table;

} // namespace vebo::sentences
