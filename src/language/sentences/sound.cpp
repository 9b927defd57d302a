/*
 * Turns what is said about the volume, in Italian or English, into an intent::Volume. A row of the
 * table pairs wordings in both languages with a handler. Five rows end in a constant intent and
 * need nothing from the sentence. The sixth fills the {level} slot and goes to setVolume, which
 * reads the number through levelNamed and decides which scale it was said on, or answers
 * std::nullopt when the number contradicts the verb.
 */
#include "language/sentences/sentence.h"
#include "language/sentences/values.h"

namespace vebo::sentences {

namespace {

using Kind = VolumeChange::Kind;

// The intent is a template argument, so a row can use the result as its handler without a function
// of its own. Only the kind is given here; the level, which setVolume passes as second value,
// keeps its default.
constexpr auto louder = is<intent::Volume{{Kind::up}}>;
constexpr auto quieter = is<intent::Volume{{Kind::down}}>;
constexpr auto mute = is<intent::Volume{{Kind::mute}}>;
constexpr auto unmute = is<intent::Volume{{Kind::unmute}}>;

/// "Volume to 4" is said of 10, and not of 100. "Turn it up to 11" is of another scale.
Match setVolume(const Found &found) {
    // Looked for in the whole sentence, because the patterns place these words outside the {level}
    // slot. A '%' sign is part of the slot's own text and is tested there.
    constexpr V::Phrase percent[] = {"cento", "percento", "percent"};
    // Dereferenced unchecked: {level} must accept only words that levelNamed can read.
    const int level = *levelNamed(found["level"]);
    // "Volume 4" becomes 40, while "volume 4%" and "volume 4 percent" stay 4. 10 is already taken
    // as a percentage, and 0 is the same on both scales.
    const bool isOfTen = level < 10 && !found["level"].text().ends_with('%') &&
                         !found.sentence().containsAnyOf(percent);
    constexpr V::Phrase up[] = {"alza", "alzalo", "aumenta", "increase", "raise", "up"};
    constexpr V::Phrase down[] = {"abbassa", "abbassalo", "decrease", "down", "lower", "reduce"};
    // "Turn it up to 11" is refused, being under 20 with an "up" word; "turn it up to 30" passes.
    // In the other direction "turn it down to 90" is refused.
    const bool isContradiction = (level < 20 && found.sentence().containsAnyOf(up)) ||
                                 (level > 80 && found.sentence().containsAnyOf(down));
    // A level out of ten skips the contradiction test: "up to 5" sets 50, but "up to 5 percent" is
    // refused.
    return isOfTen || !isContradiction
               ? Match(intent::Volume{{Kind::set, isOfTen ? level * 10 : level}})
               : std::nullopt;
}

constexpr Sentence table[] = {
    {"[<regola>] <il volume> a palla", "[turn|crank] <the volume> all the way up",
     is<intent::Volume{{Kind::set, 100}}>},
    {"(alza|alzalo|alzala|aumenta) [<un po>] [<il volume>] [<un po>]|volume [piu] su|"
     "[metti] piu volume|[<rendi>] [<il volume>] [<un po>] piu (forte|alto|alta) [<il volume>]|"
     "parla [<un po>] piu (forte|ad alta voce)|[<il volume>] [e] troppo (basso|bassa|piano) "
     "[<il volume>]|non (ti sento|(si sente|sento) (niente|nulla))",
     "(turn|put|crank|bring|pump|bump) up <the volume> [<a bit>]|(turn|put|crank|bring|pump|bump) "
     "<the volume> up [<a bit>]|(raise|increase|boost) <the volume> [<a bit>]|volume up [<a bit>]|"
     "up the volume|(make|play|put|turn|i want) <the volume> [<a bit>] (louder|higher) [<a bit>]|"
     "turn (it|this|that) [way] up [<a bit>]|[it s|that s|this is|you are|you re|the (music|volume|"
     "sound) is] [way|much] too (quiet|low|soft)|[speak|talk|play|be] [<a bit>] louder [music]|"
     "speak up [<a bit>]|[it s] not loud enough|[give me] more volume|i can (t|barely|hardly) hear "
     "(you|it|this|anything)",
     louder},
    {"(abbassa|abbassalo|abbassala|diminuisci|riduci) [<un po>] [<il volume>] [<un po>]|"
     "volume [piu] giu|[metti] meno volume|[<rendi>] [<il volume>] [<un po>] piu "
     "(piano|basso|bassa) [<il volume>]|parla [<un po>] piu (piano|a bassa voce)|"
     "[<il volume>] [e] troppo (forte|alto|alta) [<il volume>]",
     "(turn|put|bring) down <the volume> [<a bit>]|(turn|put|bring) <the volume> down [<a bit>]|"
     "(lower|decrease|reduce) <the volume> [<a bit>]|drop <the named volume> [<a bit>]|"
     "volume down [<a bit>]|(make|play|put|turn|i want) <the volume> [<a bit>] "
     "(quieter|softer|lower) [<a bit>]|[speak|talk|play|be] [<a bit>] (quieter|softer|"
     "[more] quietly)|less volume|not so loud|turn (it|this|that) [way] down [<a bit>]|"
     "[it s|that s|this is|you are|you re] [way|much] too loud|<the named volume> [is] "
     "[way|much|a bit] too (loud|high)",
     quieter},
    {"muto|metti [in|il] muto|(silenzia|zittisci|muta) [tutto|<il volume>]|silenzio|"
     "(togli|disattiva|spegni|azzera) <l audio>",
     "(mute|silence) [everything|<the volume>]|(audio|sound) off|(turn|switch) off <the sound>|"
     "(turn|switch) <the sound> off|(stop|cut) <the sound>|no sound|(put|set) <the sound> (on|to) "
     "mute",
     mute},
    {"(togli|disattiva) [il] muto|(riattiva|attiva|riaccendi|accendi|rimetti|ripristina) <l audio>",
     "unmute [everything|<the volume>]|(audio|sound) on|(turn|switch) on <the sound>|"
     "(turn|switch|put) <the sound> [back] on",
     unmute},
    {"[<regola>] <il volume> [fino] [a|al|alla|all] [<il>] [livello] {level} [per cento|percento]|"
     "volume {level}|<regola> al {level} <il volume>",
     "[<change>] <the named volume> [[up|down] (to|at|on)] [the] {level} [percent]|"
     "<turn it> [the] {level} [percent]|{level} volume|"
     "(turn|put|crank|pump) (up|down) <the volume> to [the] {level}",
     setVolume},
};

} // namespace

const Sentences sound = table;

} // namespace vebo::sentences
