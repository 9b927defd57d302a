#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

/// A picture of the screen goes to a model. So the words must speak of a control, or of what is
/// here; whatever is less plain is for a brain without the picture, which has a tool for it.
Match showMe(const Found &found) {
    return intent::ShowMe{found.sentence().request().text()};
}

Match act(const Found &found) {
    return intent::AgentTask{found.sentence().written()};
}

Match actOn(const Found &found) {
    return intent::AgentTask{(found["text"] ? found["text"] : found["order"]).written()};
}

Match actAlone(const Found & /*found*/) {
    return intent::AgentTask{std::nullopt};
}

Match walkThrough(const Found &found) {
    return intent::Walkthrough{(found["text"] ? found["text"] : found["task here"]).written()};
}

Match draw(const Found &found) {
    return intent::Draw{found["drawn"].written()};
}

constexpr Sentence table[] = {
    {"(dov e|dove e|dove sta|dove si trova|dove trovo|dove vedo|qual e|quale e|mostrami [dov e]|"
     "fammi vedere [dov e|dove si trova]|indicami|indica) {control}|"
     "(dove|su cosa) (clicco|premo|devo (cliccare|premere)|si (clicca|preme)) [qui] [per {text}]|"
     "quale (pulsante|bottone|tasto|icona|opzione|voce) {text}|"
     "(come (faccio|si fa) a|come posso|mostrami come|fammi vedere come) {task here}",
     "(where is|where s|where are|where do i find|where can i find|which is|which one is|"
     "show me [where]|point (to|at|out)|find) {control} [is]|"
     "where (do i|should i|can i|must i|to) (click|press|tap) [here] [to {text}]|"
     "(which|what) (button|icon|option|checkbox|tab) {text}|"
     "(how (do|can|would|should) i|how to|show me how [to|i can]) {task here}",
     showMe},

    {"(fallo|fai|pensaci) tu|fallo per me", "do it (for me|yourself)|you do it|go ahead and do it",
     actAlone},
    {"(clicca|premi|schiaccia|tocca) [su] {control}|clicca [su] {text}|"
     "(compila|riempi) [questo|il] (modulo|campo|formulario) [{text}]",
     "(click|press|push|tap|hit) [on] {control}|click [on] {text}|"
     "(fill [in|out]|complete) (this|the) form [in|out] [{text}]",
     act},
    {"(fai|fallo|pensaci) tu {text}|agente {order}", "do it for me {text}", actOn},
    {"guidami (a|per|nel|nella|attraverso) {text}|guidami {text}|insegnami (a|come) {task here}",
     "(walk|guide|take) me (through|to) {text}|teach me [how] to {task here}", walkThrough},

    {"(disegna|disegnami|disegnaci) {drawn} [<su questa lavagna>]|"
     "(fai|fammi) un disegno di {drawn} [<su questa lavagna>]",
     "(draw|sketch) [me] {drawn} [<on the canvas>]|"
     "(make|draw) [me] a (drawing|picture|sketch) of {drawn} [<on the canvas>]",
     draw},
};

} // namespace

const Sentences screen = table;

} // namespace vebo::sentences
