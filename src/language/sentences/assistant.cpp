#include "language/sentences/sentence.h"

namespace vebo::sentences {

static constexpr Sentence table[] = {
    {"come (stai|ti senti|te la passi) [oggi]|come ti chiami|mi senti|<cosa sai fare>|"
     "<chiudere vebo>",
     "how are you [doing|feeling] [today]|(who|what) are you|(what is|what s) your name|"
     "<what you can do>|<quit vebo>",
     [](const Found &found) -> Match {
         return intent::SmallTalk{found.sentence().request().text()};
     }},
    {"(chiudi|chiudiamo|spegni|termina|esci da|arresta) vebo",
     "(quit|close|exit|end|terminate|shut down|turn off) (vebo|yourself)",
     [](const Found &) -> Match { return intent::QuitApp{"vebo"}; }},
    {"nasconditi", "hide [vebo|yourself]",
     [](const Found &) -> Match { return intent::HideApp{"vebo"}; }},
    {"[<apri>] [le] tue impostazioni",
     "[<open>|go to|show [me]|change] ((your|vebo|vebo s) (settings|preferences|options)|"
     "[the] (settings|preferences|options) (of|for) vebo)",
     [](const Found &) -> Match { return intent::OwnSettings{}; }},

    {"[<anzi>] (<ferma>|basta|smetti|spegni) <ogni cosa>",
     "[<oh no>] (<stop>|shut down|turn off) <everything>|[make] <everything> [to] stop",
     is<intent::CancelAll{}>},
    {"[<anzi>] (<basta>|stoppa|ferma|fermalo|fermala|fermati|annulla|interrompi|cancella|"
     "dimentica quello che [ti] ho [appena] (detto|chiesto)|come non detto|"
     "non (importa|fa niente|serve)|fa niente|ho cambiato idea)",
     "[<oh no>] ((stop|cancel) [it|that|this|him|her]|abort|<enough>|scratch that|"
     "forget (all that|the last thing i said|my last (request|question|command|message)|what "
     "i [just] (said|told you [to do]|asked [you] [for])|[that] i (said|asked) (that|anything))|"
     "(<never mind>|ignore) (what i [just] said|that)|don t bother|(disregard|ignore) it|"
     "disregard that|i [ve] changed my mind|stop (what you re doing|doing (that|this)))",
     is<intent::Cancel{}>},
    {"non (ti ho chiamato|parlavo con te|sto parlando con te|stavo parlando con te|dicevo a "
     "te|era per te|ce l avevo con te)|[<anzi>] (niente|nulla|lascia "
     "[stare|perdere]|zitto|zitta|taci|spegniti|stai (zitto|zitta)|fai silenzio) [dai|pure|niente]",
     "i (wasn t|was not|am not|m not) talking to you|[it s] nothing|[be] quiet|shut up|"
     "[<oh no>] (forget it|forget about (it|that)|<never mind> (about it|that))|"
     "[thanks|thank you] (that (s|is) all|that will be all|nothing else) [for now]",
     is<intent::Dismiss{}>},

    {"(spegni|chiudi|disattiva) [il] microfono|(smetti di|smettila di|non) (ascoltare|ascoltarmi)",
     "stop listening [to me]|mic off", is<intent::WakeWord{false}>},
    {"(torna|ricomincia) (ad|a) ascoltare", "(start|resume) listening [again]|listen [to me] again",
     is<intent::WakeWord{true}>},
    {"(smetti|smettila|finiscila) di parlare|(muta|silenzia) (vebo|la (tua voce|voce di vebo))|"
     "[rispondi|rispondimi] [solo] (per (scritto|iscritto)|scrivendo)",
     "mute (yourself|vebo|your voice)|((stop|quit) (talking|speaking)|(don t|do not) "
     "(talk|speak)) [anymore] [[and] just (write|type)]|(answer|reply|respond) [only] "
     "(in (text|writing)|by text)",
     is<intent::MuteVoice{true}>},
    {"(torna|ricomincia) a parlare|[puoi] parlare [di nuovo]|parla di nuovo",
     "[you can] (talk|speak) [to me] again|you can (talk|speak) [now]|start (talking|speaking) "
     "[again]|unmute (yourself|vebo)",
     is<intent::MuteVoice{false}>},
    {"[vai in] stealth|[vai in] modalita (stealth|invisibile)", "[go [into]] stealth [mode]",
     is<intent::Stealth{true}>},
    {"[imposta|cambia] [l] argomento [e|a|in] {text}",
     "the topic is {text}|[set the] topic [to] {text}",
     [](const Found &found) -> Match { return intent::StealthTopic{found["text"].name()}; }},

    {"come (va|vanno|procede|procedono|sta andando|stanno andando) [[con] <i lavori>]|"
     "a che punto (siamo|siete|sei|sono|e) [<i lavori>]|<i lavori> (sta|stanno) [ancora] lavorando|"
     "<i lavori> (ha|hanno) finito",
     "[what s|what is|give me] [the|a] (status|progress) [update] [(of|on) <the jobs>]|"
     "how (is it|s it|are (they|things)|is <the jobs>|s <the jobs>|are <the jobs>) "
     "(going|doing|getting on|coming along) [with <the jobs>]|what (are|is) <the jobs> "
     "(doing|working on)|(is|are) <the jobs> [still] (done|finished|ready|running|working) [yet]|"
     "what (s|is) {job} (doing|working on)|what are you (doing|working on)",
     [](const Found &) -> Match { return intent::Status{}; }},
    {"quanto (ho speso|e costato) [oggi] [con gli agenti]",
     "how much (did i|have i) (spend|spent) [on [the] agents] [today] [on [the] agents]",
     is<intent::Usage{}>},
};

const Sentences assistant = table;

} // namespace vebo::sentences
