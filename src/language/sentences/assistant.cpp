#include "language/sentences/sentence.h"

namespace vebo::sentences {

static constexpr Sentence table[] = {
    {"come (stai|ti senti|te la passi) [oggi]|tutto bene|(chi|cosa|che cosa) sei [tu]|"
     "come ti chiami|(qual e|dimmi) il tuo nome|ci sei [ancora]|sei li|mi senti|"
     "buona (notte|giornata|serata)|buon pomeriggio|<cosa sai fare>|<chiudere vebo>",
     "how are you [doing|feeling] [today]|(who|what) are you|(what is|what s) your name|"
     "do you have a name|are you [still] there|[do you] hear me|what s up|nice to meet you|"
     "<what you can do>|<quit vebo>",
     [](const Found &found) -> Match {
         return intent::SmallTalk{found.sentence().request().text()};
     }},
    {"(chiudi|chiudiamo|spegni|termina|esci da|arresta) vebo|chiuditi",
     "(quit|close|exit|end|terminate|shut down|turn off) (vebo|yourself)|(turn|shut) yourself "
     "(off|down)",
     [](const Found &) -> Match { return intent::QuitApp{"vebo"}; }},
    {"nasconditi|sparisci|nascondi vebo|togliti [di mezzo|dai piedi]",
     "hide [vebo|yourself]|minimize (vebo|yourself)|(get|move) out of [the|my] way|disappear",
     [](const Found &) -> Match { return intent::HideApp{"vebo"}; }},
    {"[<apri>|vai alle|mostrami] [le] (tue (impostazioni|preferenze)|(impostazioni|preferenze) di "
     "vebo)",
     "[<open>|go to|show [me]|change] ((your|vebo|vebo s) (settings|preferences|options)|"
     "[the] (settings|preferences|options) (of|for) vebo)",
     [](const Found &) -> Match { return intent::OwnSettings{}; }},

    {"[<anzi>] (<ferma>|basta|smetti|spegni) <ogni cosa>|[che] si (fermi|blocchi|interrompa) <ogni "
     "cosa>",
     "[<oh no>] (<stop>|shut down|turn off) <everything>|turn everything off|[make] <everything> "
     "[to] stop",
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
    {"non (ti (ho chiamato|stavo (chiamando|parlando))|parlavo con te|sto parlando con te|stavo "
     "parlando con te|dicevo a te|"
     "era per te|ce l avevo con te)|[<anzi>] (niente|nulla|lascia [stare|perdere]|zitto|zitta|taci|"
     "spegniti|stai (zitto|zitta)|fai silenzio) [dai|pure|niente]|vai via|lasciami (in "
     "pace|stare)|[grazie] (e tutto|tutto qui|nient altro)|vattene",
     "i (wasn t|was not|am not|m not) (talking to|calling) you|not talking to you|"
     "i (didn t|did not) call you|not you|[it s] nothing|[be] quiet|be silent|leave me alone|"
     "shut up|[<oh no>] (forget it|forget about (it|that)|<never mind> (about it|that))|go "
     "away|hush|"
     "[thanks|thank you] (that (s|is) all|that will be all|nothing else) [for now]",
     is<intent::Dismiss{}>},

    {"(spegni|chiudi|disattiva) [il] microfono|(smetti di|smettila di|non) (ascoltare|ascoltarmi)|"
     "non (ascoltare|ascoltarmi) piu|microfono off",
     "stop listening [to me]|don t listen [to me]|mic off", is<intent::WakeWord{false}>},
    {"(ascolta|ascoltami) di nuovo|(torna|ricomincia) (ad|a) (ascoltare|ascoltarmi)|microfono on",
     "(start|resume) listening [again]|listen [to me] again|mic on", is<intent::WakeWord{true}>},
    {"non parlare [piu]|(smetti|smettila|finiscila) di parlare|modalita silenziosa|(muta|silenzia) "
     "(vebo|la (tua voce|voce di vebo))|voce off|togli la voce|"
     "[rispondi|rispondimi] [solo] (per (scritto|iscritto)|scrivendo)|solo testo|scrivimi e basta|"
     "non parlare [e] scrivi [e basta|soltanto]",
     "mute (yourself|vebo|your voice)|silent mode|text only|((stop|quit) (talking|speaking)|(don t|"
     "do not) (talk|speak)) [anymore] [[and] just (write|type)]|"
     "voice off|(answer|reply|respond) [only] (in (text|writing)|by text)",
     is<intent::MuteVoice{true}>},
    {"(torna|ricomincia) a parlare|[puoi] parlare [di nuovo]|parla di nuovo|riattiva la voce|"
     "voce on|rispondi a voce|rimetti la voce",
     "[you can] (talk|speak) [to me] again|you can (talk|speak) [now]|start (talking|speaking) "
     "[again]|"
     "unmute (yourself|vebo)|voice on",
     is<intent::MuteVoice{false}>},
    {"[(vai|entra) in] [modalita] (stealth|invisibile)|diventa invisibile",
     "[go [into]] stealth [mode]", is<intent::Stealth{true}>},
    {"[imposta|cambia] [l] argomento [e|a|in] {text}",
     "the topic is {text}|[set the] topic [to] {text}",
     [](const Found &found) -> Match { return intent::StealthTopic{found["text"].name()}; }},

    {"[dammi|fammi|leggimi] [il] [mio] briefing [del mattino|di oggi]",
     "[give me|read me|read|start] [the|my] [morning|daily] briefing", is<intent::Briefing{}>},
    {"come (va|vanno|procede|procedono|sta andando|stanno andando) [[con] <i lavori>]|[lo] stato "
     "[dei lavori|degli agenti]|a che punto (siamo|siete|sei|sono|e) [<i lavori>]|situazione|"
     "aggiornamenti|novita|[ci sono|che] novita [ci sono]|<i lavori> (sta|stanno) [ancora] "
     "lavorando|(cosa|che cosa|che) (stanno facendo|fanno) [<i lavori>]|<i lavori> (ha|hanno) "
     "finito|(hanno|hai) finito|(cosa|che cosa|che) stai facendo|a (cosa|che cosa) stai lavorando|"
     "(ha|hanno) finito <i lavori>|[quali|ci sono] lavori [sono] in corso",
     "[what s|what is|give me] [the|a] (status|progress) [update] [(of|on) <the jobs>]|"
     "how (is it|s it|are (they|things)|is <the jobs>|s <the jobs>|are <the jobs>) "
     "(going|doing|getting on|coming along) [with <the jobs>]|what (are|is) <the jobs> "
     "(doing|working on)|(is|are) <the jobs> [still] (done|finished|ready|running|working) [yet]|"
     "(have|has|did) <the jobs> (finished|finish) [yet]|how far [along] (is|are) <the jobs>|"
     "any (news|updates|progress)|what (s|is) {job} (doing|working on)|"
     "(is it|are they) (done|finished|ready) [yet]|(what|which) jobs are running|"
     "what are you (doing|working on)|are you [still] (done|finished|busy|working) [yet]",
     [](const Found &) -> Match { return intent::Status{}; }},
    {"quanto (ho speso|e costato) [oggi] [con gli agenti] [oggi]|quanti token [ho usato] [oggi]|"
     "consumo di oggi|come sono messo con i limiti|(limiti|utilizzo) degli agenti",
     "how much (did i|have i) (spend|spent) [on [the] agents] [today] [on [the] agents]|"
     "[what s|what is] (token|my) usage [today]|usage today|how many tokens (did i use|have i "
     "used) [today]",
     is<intent::Usage{}>},
};

const Sentences assistant = table;

} // namespace vebo::sentences
