/*
 * Turns Italian and English sentences about opening, quitting, showing and hiding programs into
 * intents. Each row of the table has the Italian patterns, the English ones and the function that
 * makes the intent from what was found. Apart from the browser row, that function is program()
 * with the intent's type.
 */
#include "language/sentences/sentence.h"
#include "language/vocabulary/files.h"

namespace vebo::sentences {

template <typename Case>
static Match program(const Found &found) {
    // A row with this function uses one of the two slots, not both, and an unfilled slot gives no
    // words, so the second lookup serves the {installed program} rows. Words of V::beforePrograms
    // in front of the name are dropped.
    const Words named = found["program"] ? found["program"] : found["installed program"];
    return Case{named.skip(V::beforePrograms).normalized()};
}

static constexpr Sentence table[] = {
    {"<apri> [<il>] (internet|web)", "<open> [the|my] (internet|web)",
     [](const Found &) -> Match { return intent::OpenApp{"browser"}; }},
    {"<apri> [[l|il] (app|applicazione|programma) (di|del|della|dei|delle|per)] {program}",
     "<open> {program}", program<intent::OpenApp>},
    {"(fai partire|esegui) {program}", "(start [up]|run) {program}", program<intent::OpenApp>},
    {"(usa|fammi usare|fammi partire|mi serve|ho bisogno di) {installed program}",
     "(fire up|boot up|load [up]|get me|i need (the|my)) {installed program}",
     program<intent::OpenApp>},
    {"(spegni|ferma|arresta) {installed program}",
     "(shut down|shut|end|stop|get out of) {installed program}", program<intent::QuitApp>},
    {"(chiudi|chiudimi|esci da|uscire da|termina) {program}",
     "(quit [out of]|close [down|out]|kill|exit [out of]|force quit) {program}",
     program<intent::QuitApp>},
    {"(passa|torna) (a|al|alla|all|su|sul|sulla) {program}|porta avanti {program}",
     "(switch [back|over]|go back|get back|back) to {program}|focus [on] {program}|"
     "bring {program} to [the] front",
     program<intent::SwitchToApp>},
    {"(fammi vedere|portami (a|al|alla|su)) {installed program}",
     "(take me|go over) to {installed program}", program<intent::SwitchToApp>},
    {"(vai (a|al|alla|all|su|sul|sulla)|mostrami|mostra) {program}",
     "(go to|show me|show) {program}", program<intent::SwitchToApp>},
    {"(nascondi|minimizza) {program}", "(hide|minimize) {program}", program<intent::HideApp>},
};

const Sentences programs = table;

} // namespace vebo::sentences
