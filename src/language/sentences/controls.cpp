#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

Match showMe(const Found &found) {
    return intent::ShowMe{found.sentence().request().text()};
}

Match act(const Found &found) {
    if (found.sentence().count() == 1) // "help"
        return std::nullopt;
    return intent::AgentTask{found.sentence().written()};
}

Match walkThrough(const Found &found) {
    return intent::Walkthrough{found["front control"].written()};
}

constexpr Sentence table[] = {
    {"(dov e|dove e|dove sono|dove sta|dove si trova|dove trovo|qual e|mostrami [dov e|dove sono]|"
     "fammi vedere [dov e|dove sono]|non (trovo|vedo)) [<il>] [<voce>] {front control}|"
     "[mostrami|fammi vedere] (come|dove) [faccio a|si fa a|posso|si|devo] {front control}",
     "(where is|where s|where are|where do i find|where can i find|which is|show me [where]|"
     "i (can t|cannot|don t) (find|see)) [<the>] {front control} [<option>|tool|button] [is|are]|"
     "((how|where) (do|can|could|would|should) i|how to|show me how [to]) {front control}",
     showMe},
    {"guidami [passo passo] (a|per|nel|nella|nell|attraverso) {front control}",
     "(walk|guide) me (through|to) {front control}", walkThrough},
    {"(premi|schiaccia|scegli|seleziona|apri|chiudi|mostra|nascondi|attiva|disattiva) [<il>] "
     "[<voce>] {front control}|{named control}",
     "(press|push|tap|hit|choose|pick|select|open|close|show|hide|tick|check|uncheck|enable|"
     "disable) [<the>] {front control} [<option>]|{named control}",
     act},
};

} // namespace

const Sentences controls = table;

} // namespace vebo::sentences
