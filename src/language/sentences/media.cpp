/*
 * Maps what people say to control playback, in Italian and in English, to media key intents. Each
 * row of the table holds the phrasings for one key, the Italian pattern before the English one,
 * and then what a match turns into. Most rows yield a fixed intent through press; the restart row
 * runs code of its own, because it has to look at the sentence before it agrees.
 */
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

// The key is a template argument, so a row needs no function of its own. For this, intent::Media
// must remain a type whose values can be template arguments.
template <MediaKey key>
constexpr auto press = is<intent::Media{key}>;

// Patterns are written without apostrophes, a space in their place: "don t like", "dall inizio".
// Parentheses hold alternatives and square brackets what may be left out, so "skip this" and a
// bare "skip" both give next. The same verb can serve two rows, and then the rest decides: "stop
// playing" pauses and "start playing" plays.
constexpr Sentence table[] = {
    {"(pausa|ferma|stop|interrompi|stoppa|blocca|spegni|togli|basta [con]) <la musica>|"
     "[metti] [in] pausa [<la musica>]|(mettila|mettilo) in pausa|sospendi <la musica>|metti <la "
     "musica> in pausa",
     "pause [it|this|that|<the music>|<servizio>]|(stop|turn off|switch off|shut off|cut|kill) "
     "<the music>|stop playing [it|this|that|<the music>]|put <the music> on pause|music off|"
     "turn <the music> off",
     press<MediaKey::pause>},
    {"(riprendi|riproduci) [<la musica>]|(continua [con]|fai partire|fai ripartire) <la musica>|"
     "(metti|rimetti|accendi|riaccendi) [su] la musica|metti play|(continua|riprendi) a suonare",
     "play [[me] music|it]|(resume|unpause) [playing] [<the music>] [[from] where i "
     "(left off|stopped)]|start playing|start [playing] [the|some|my] music|"
     "(begin|begin playing|start playing) [the|some|my] music|begin playing|music on|"
     "(turn|put|switch) [some|the] music [back] on|play (the|that|this) "
     "(song|track|video|podcast)|continue [with] (playing [<the music>]|<the music>)|keep playing|"
     "turn on [the|some|my] music|turn <the music> [back] on",
     press<MediaKey::play>},
    {"", "play pause", press<MediaKey::playPause>},
    {"[<vai>] [<al>|un] (prossimo|prossima|successivo|successiva) [<canzone>]|"
     "[<vai>] [<al>] <canzone> (successivo|successiva|dopo|seguente)|[<vai> [a]] quella "
     "(dopo|successiva)|avanti|(salta|skippa) [questo|questa|la|il] [<canzone>]|"
     "(cambia [la|questa]|[metti] un altra) (canzone|traccia)|"
     "(cambia [il|questo]|[metti] un altro) (brano|pezzo)",
     "[play|start|skip to|switch to|go to|jump to|go on to] [the] next [<song>] "
     "[(in|on|of|from) (the|my|this) (playlist|album|list|queue)]|[i (don t like|hate) "
     "(it|this|that) [<song>]] skip [it|this|that|[the|this|that] <song>] "
     "[[and] (go|skip) to the next [<song>]]|change the <song>|change (song|track)|"
     "(change|move) to the next <song>|go forward (a|one) <song>|[play] another (song|track)|"
     "[play|go to|skip to] [the] next episode [of (the|this|my) podcast]",
     press<MediaKey::next>},
    {"[<vai>] [<al>] (precedente|ultima|ultimo) [<canzone>]|indietro|"
     "[<vai>] [<al>] <canzone> (precedente|di prima)|"
     "[rimetti|metti|torna a] quella di prima|(torna|vai) indietro di (una|un) <canzone>",
     "[play|go [back] to] [the] (previous|last) <song> [again]|"
     "[play|go [back] to] [the] previous [one]|go back (a|one) <song>|[play] the one before|"
     "(go back to|play) the <song> before (this|that) [one]",
     press<MediaKey::previous>},
    {"[ricomincia|riavvia|rimetti|riparti|<suona>] [<la musica>] (da capo|dall inizio)|"
     "(ricomincia|riavvia|rimetti|ripeti|fammi (risentire|riascoltare)) [questa|questo|la|il] "
     "<canzone>|rimettila|mettila di nuovo",
     "(play|start) (again|from the beginning)|[(play|start) (it|that|[the|this|that] <song>)] "
     "(again|from the (beginning|start))|(restart|replay|repeat) [the|this|that] <song>|replay|"
     "hear (it|that|this) again|start [it|<the music>] over",
     [](const Found &found) -> Match {
         // The pattern lets "(play|start)" be left out, so one word is enough to fit it. A
         // sentence of one word yields no intent here, while "play again" has two and restarts.
         if (found.sentence().count() == 1) // "again"
             return std::nullopt;
         return intent::Media{MediaKey::restart};
     }},
};

} // namespace

// The table is local to this file, so the rest of the program reaches the rows by this name.
const Sentences media = table;

} // namespace vebo::sentences
