/*
 * Turns requests about what is on the screen into intents: pointing out a control, clicking or
 * filling in, handing over a task, being guided through one, or drawing. Each table entry pairs
 * Italian and English patterns with a function that reads the filled slots of a match and returns
 * the intent, or nothing, so that other sentences get their turn. The functions keep no state. The
 * second table asks for {front control} and shares three of the functions with the first.
 */
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

/// A picture of the screen goes to a model. So the words must speak of a control, or of what is
/// here; whatever is less plain is for a brain without the picture, which has a tool for it.
Match showMe(const Found &found) {
    // Hands on the text of the request that the words belong to, not just the slot, so the wording
    // around the control's name isn't lost.
    return intent::ShowMe{found.sentence().request().text()};
}

// With two words or more the sentence itself is the task, verb included: "press ok" stays "press
// ok". Nothing is returned for a single word, and the search goes on.
Match act(const Found &found) {
    if (found.sentence().count() == 1) // "help", where a control is called so
        return std::nullopt;
    return intent::AgentTask{found.sentence().written()};
}

// Here only the slot is the task: "do it for me sort the table" becomes "sort the table". A
// pattern that uses this function must have {order} or {text}.
Match actOn(const Found &found) {
    return intent::AgentTask{(found["order"] ? found["order"] : found["text"]).written()};
}

/// "You do it: sort the table" hands a task over, and "you do it well" doesn't.
Match actOnAnnounced(const Found &found) {
    // An empty match isn't an error: it refuses this sentence and leaves the words to the others.
    return found.isAnnounced("text") ? actOn(found) : Match();
}

Match walkThrough(const Found &found) {
    // The first table fills "computer task" and the controls' table "front control", so one
    // function serves both. A pattern with another slot would end in the empty match below.
    for (const char *task : {"computer task", "front control"})
        if (found[task])
            return intent::Walkthrough{found[task].written()};
    return std::nullopt;
}

// The patterns with {drawn} may name the canvas behind it; those with {text} take what follows as
// it is. One of the two slots must be in each pattern.
Match draw(const Found &found) {
    return intent::Draw{(found["drawn"] ? found["drawn"] : found["text"]).name()};
}

// Where two entries fit, the earlier one counts, so their order matters. "fai tu" with an {order}
// behind it is tried before "fai tu {text}", which also wants the text to be announced.
constexpr Sentence table[] = {
    {"(dov e|dove e|dove sta|dove si trova|dove trovo|dove vedo|qual e|quale e|mostrami [dov "
     "e]|fammi vedere [dov e|dove si trova]|indicami|indica) {control}|"
     "[mostrami|fammi vedere] (dove|su cosa|cosa|che cosa) (clicco|cliccare|premo|premere|"
     "devo (cliccare|premere)|si (clicca|preme)) [qui|adesso|ora] [per {text}]|"
     "quale (pulsante|bottone|tasto|icona) {text}|"
     "(mostrami|fammi vedere|indicami) (dove|come) [si] {computer task}|"
     "(dov e|dove e|dove sono|dove trovo|dove stanno) [<il>] "
     "(impostazioni|preferenze|opzioni|opzione) "
     "[{text}]|"
     "(come (faccio|si fa) a|come posso) {task here}",
     "(where is|where s|where are|where do i find|where can i find|which is|which one is|show me "
     "[where]|point (to|at|out)|find) {control} [is]|"
     "(where is|where s|where are|where do i find|where can i find) [<the>] [{text}] "
     "(settings|preferences|options) [(for|of|to) {text}]|"
     "(which|what) (button|icon|checkbox) {text}|where {control} is|[show me] (where|what) (do i "
     "[have to|need to]|should i|can i|must i|to) "
     "(click|press|tap) [on] [here|now] [to {text}]|show me (how|where) [to|i can] {computer "
     "task}|how (do|can|could|would|should) i {task here}|how to {task here}",
     showMe},

    {"(fallo|fai|pensaci|farlo|pensarci) tu|fallo (per me|al posto mio)",
     "do (it|this|that) (for me|yourself)|you do it|go ahead and do it",
     [](const Found &) -> Match { return intent::AgentTask{std::nullopt}; }},
    {"(<clicca>|premi|schiaccia|tocca) [su|sul|sulla] {control}|<clicca> [su|sul|sulla] {text}|"
     "(compila|riempi) [questo|il] (modulo|campo|formulario) [{text}]",
     "(click|press|push|tap|hit) [on] {control}|[right|double] click [on] {text}|"
     "(fill [in|out]|complete) (this|the) "
     "form [in|out] [{text}]",
     act},
    {"(fallo|farlo|pensaci|pensarci|occupatene) tu [a] {text}|"
     "(fallo|farlo) (per me|al posto mio) {text}|(fai tu|agente) {order}",
     "do (it|this|that) for me {text}", actOn},
    {"fai tu {text}", "(do (it|this|that) yourself|you do it|go ahead and do it) {text}",
     actOnAnnounced},
    {"(guidami [passo passo] (a|ad|per|nel|nella|nell|attraverso)|insegnami (a|ad|come [si])) "
     "{computer task}",
     "((walk|guide) me (through|to)|take me through|teach me [how] to) {computer task}",
     walkThrough},

    {"(disegna|disegnami|disegnaci|(fai|fammi) un disegno di) [qui] {drawn} [<su questa lavagna>]|"
     "(fai|fammi) un disegno <di> {text}",
     "(make|draw) [me] a (drawing|picture|sketch) of {drawn} [<on the canvas>]|"
     "(make|draw) [me] a (drawing|sketch) of {text}|draw [me] a picture of {text}|"
     "(draw|sketch) [me] [here] {drawn} [<on the canvas>]",
     draw},
};

// Read by aboutControl alone, which takes nothing off the request first, so words around the
// sentence must be in the patterns themselves.
constexpr Sentence controlsTable[] = {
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
     "[<voce>] {front control}",
     "(press|push|tap|hit|choose|pick|select|open|close|show|hide|tick|check|uncheck|enable|"
     "disable) [<the>] {front control} [<option>]",
     act},
};

} // namespace

// These are views of the arrays above and copy nothing. The declarations in sentence.h give them
// external linkage, which a const at namespace scope wouldn't have otherwise.
const Sentences screen = table;
const Sentences controls = controlsTable;

} // namespace vebo::sentences
