#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

constexpr Sentence table[] = {
    {"(ferma|annulla|basta|interrompi|blocca) (tutto|tutti [gli agenti|i lavori])|"
     "(ferma|interrompi|annulla) (i lavori|gli agenti)",
     "(stop|cancel|abort|end) (everything|all [[of] (the|my|them)] [jobs|agents|tasks|work])|"
     "(stop|cancel|abort) (the|my) (jobs|agents|tasks)",
     is<intent::CancelAll{}>},
    {"[<anzi>] (stoppa|ferma|fermati|annulla|basta [cosi]|interrompi|lascia perdere|cancella|"
     "smettila|dimentica quello che ti ho (detto|chiesto))",
     "[<oh no>] ((stop|cancel) [it|that|this]|abort|never mind|nevermind|scratch that|"
     "forget (what i (said|told you [to do]|asked [you] [for])|i (said|asked) (that|anything)))",
     is<intent::Cancel{}>},
    {"non (ti ho chiamato|parlavo con te|sto parlando con te|stavo parlando con te|dicevo a te|"
     "era per te|ce l avevo con te)|[<anzi>] (niente|nulla|lascia [stare|perdere]|zitto|zitta|taci|"
     "spegniti|stai (zitto|zitta)|fai silenzio) [dai|pure|niente]",
     "i (wasn t|was not|am not|m not) talking to you|not talking to you|"
     "i (didn t|did not) call you|not you|[it s] nothing|[be] quiet|shut up|"
     "[<oh no>] (forget [about] it|never mind (about it|that))|go away|hush",
     is<intent::Dismiss{}>},

    {"(spegni|chiudi|disattiva) [il] microfono|(smetti di|non) (ascoltare|ascoltarmi)|"
     "non ascoltare [piu]|microfono off",
     "stop listening [to me]|don t listen [to me]|mic off", is<intent::WakeWord{false}>},
    {"(ascolta|ascoltami) di nuovo|(torna|ricomincia) (ad|a) ascoltare|microfono on",
     "(start|resume) listening [again]|listen [to me] again|mic on", is<intent::WakeWord{true}>},
    {"non parlare [piu]|(smetti|smettila|finiscila) di parlare|modalita silenziosa|(muta|silenzia) "
     "vebo|voce off|togli la voce|"
     "[rispondi|rispondimi] [solo] per (scritto|iscritto)|solo testo|scrivimi e basta",
     "mute (yourself|vebo)|silent mode|text only|(stop (talking|speaking)|(don t|do not) "
     "(talk|speak)) [anymore]|"
     "voice off|(answer|reply) [only] in (text|writing)",
     is<intent::MuteVoice{true}>},
    {"(torna|ricomincia) a parlare|[puoi] parlare [di nuovo]|parla di nuovo|riattiva la voce|voce "
     "on|"
     "rispondi a voce|rimetti la voce",
     "[you can] (talk|speak) again|you can (talk|speak) [now]|start (talking|speaking) [again]|"
     "unmute (yourself|vebo)|voice on",
     is<intent::MuteVoice{false}>},
    {"[vai in] stealth|diventa invisibile|[vai in] modalita (stealth|invisibile)",
     "[go [into]] stealth [mode]", is<intent::Stealth{true}>},
    {"[imposta|cambia] [l] argomento [e|a|in] {text}",
     "the topic is {text}|[set the] topic [to] {text}",
     [](const Found &found) -> Match { return intent::StealthTopic{found["text"].written()}; }},

    {"come (va|procede|procedono|sta andando|stanno andando) [il lavoro|i lavori]|[lo] stato|"
     "a che punto (siamo|sei|sono) [gli agenti|i lavori]|situazione|aggiornamenti|novita|[ci sono] "
     "novita",
     "[what s|what is|give me] [the|a] (status|progress) [update]|how (is it|s it|are "
     "they|is the job|s the job|are the jobs) "
     "(going|doing)|how are (they|the agents|the jobs) (doing|going|getting on)",
     is<intent::Status{}>},
    {"quanto (ho speso|e costato) [oggi]|quanti token [ho usato] [oggi]|consumo di oggi|"
     "come sono messo con i limiti|(limiti|utilizzo) degli agenti",
     "how much (did i|have i) (spend|spent) [today]|(token|my) usage [today]|usage today|"
     "how many tokens (did i use|have i used) [today]",
     is<intent::Usage{}>},
};

} // namespace

const Sentences assistant = table;

} // namespace vebo::sentences
