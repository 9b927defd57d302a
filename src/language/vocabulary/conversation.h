#pragma once

#include "language/vocabulary/phrase.h"

/// How people talk to the assistant about itself.
namespace vebo::V {

// clang-format off

/// The explicit word that a risky action needs.
inline constexpr Phrase confirm[] = {
    "confermo", "confermo pure", "si confermo", "si confermo pure", "conferma", "confermato",
    "confirm", "i confirm", "yes confirm", "confirmed",
};

inline constexpr Phrase yes[] = {
    "si", "ok", "okay", "consenti", "approva", "procedi", "vai", "certo", "va bene", "si consenti",
    "si procedi", "fallo", "autorizza", "permetti",
    "yes", "allow", "approve", "sure", "yep", "yeah", "go ahead", "yes go ahead", "do it",
};

inline constexpr Phrase no[] = {
    "no", "nega", "rifiuta", "non consentire", "non farlo", "blocca", "no grazie", "non confermo",
    "non procedere", "certo che no", "assolutamente no", "meglio di no", "direi di no",
    "ho detto di no",
    "deny", "nope", "dont", "don t", "do not", "reject", "dont do it", "don t do it",
    "do not do it", "dont allow it", "don t allow it", "do not allow it", "of course not",
    "absolutely not", "better not", "i said no",
};

/// Polite or empty words before a request, and after it.
inline constexpr Phrase leadingFillers[] = {
    "per favore", "perfavore", "puoi", "potresti", "mi puoi", "mi potresti", "riesci a", "ehi", "ok", "okay", "allora", "dai",
    "senti", "ciao", "salve",
    "please", "can you", "could you", "would you", "will you", "hey",
};

inline constexpr Phrase trailingFillers[] = {
    "per favore", "grazie", "grazie mille",
    "please", "thanks", "thank you", "pls", "plz", "thx",
};

/// May end a request too, but "do it for me" is one of its own.
inline constexpr Phrase forMe[] = {"per me", "for me"};

/// Italian is polite with other forms of the verb: "puoi abbassare il volume", "mi chiudi Firefox".
inline constexpr Meaning<Phrase> orders[] = {
    {"abbassare", "abbassa"}, {"abbassi", "abbassa"}, {"alzare", "alza"}, {"alzi", "alza"},
    {"aggiungere", "aggiungi"}, {"annullare", "annulla"}, {"annulli", "annulla"},
    {"apri", "apri"}, {"bloccare", "blocca"}, {"blocchi", "blocca"}, {"cancellare", "cancella"},
    {"cancelli", "cancella"}, {"cerchi", "cerca"}, {"cercare", "cerca"}, {"chiudi", "chiudi"},
    {"crei", "crea"}, {"creare", "crea"}, {"dire", "dimmi"}, {"dirmi", "dimmi"},
    {"disegnare", "disegna"}, {"disegnarmi", "disegna"}, {"disegni", "disegna"},
    {"fermare", "ferma"}, {"fermi", "ferma"}, {"imposti", "imposta"}, {"impostare", "imposta"},
    {"leggere", "leggi"}, {"leggermi", "leggi"}, {"leggi", "leggi"}, {"metti", "metti"},
    {"mettere", "metti"}, {"mettermi", "metti"}, {"mostrare", "mostrami"},
    {"mostrarmi", "mostrami"}, {"mostri", "mostrami"}, {"prendere", "prendi"},
    {"prendi", "prendi"}, {"riassumere", "riassumi"}, {"riassumi", "riassumi"},
    {"ricaricare", "ricarica"}, {"ricordare", "ricordami"}, {"ricordarmi", "ricordami"},
    {"ricordi", "ricordami"}, {"riprendere", "riprendi"}, {"saltare", "salta"}, {"salti", "salta"},
    {"scrivere", "scrivi"}, {"scrivi", "scrivi"}, {"spegni", "spegni"}, {"spiegare", "spiegami"},
    {"spiegarmi", "spiegami"}, {"spieghi", "spiegami"}, {"svegliare", "svegliami"},
    {"svegliarmi", "svegliami"}, {"svegli", "svegliami"}, {"togliere", "togli"},
    {"tradurre", "traduci"}, {"tradurmi", "traduci"}, {"traduci", "traduci"}, {"trovare", "trova"},
    {"trovarmi", "trova"}, {"trovi", "trova"},
};

inline constexpr Phrase greetings[] = {
    "ciao", "ehi", "salve", "buongiorno", "buonasera", "buonanotte", "ok", "okay",
    "hey", "hello", "hi",
};

inline constexpr Phrase thanks[] = {"grazie", "thanks", "thank"};

inline constexpr Phrase smallTalk[] = {
    "grazie", "grazie mille", "come stai", "tutto bene", "chi sei", "cosa sai fare",
    "che cosa sai fare", "cosa puoi fare", "come ti chiami", "sei li", "ci sei",
    "thanks", "thank you", "how are you", "who are you", "what can you do", "what s your name",
    "whats your name", "are you there",
};

inline constexpr Phrase cancelAll[] = {
    "ferma tutto", "annulla tutto", "ferma tutti", "basta tutto", "ferma i lavori",
    "ferma gli agenti",
    "stop everything", "stop all", "cancel everything", "cancel all",
    "stop the jobs", "stop the agents",
};

/// May follow it: "stop all the agents".
inline constexpr Phrase allJobs[] = {
    "gli", "i", "lavori", "agenti", "the", "my", "jobs", "agents", "tasks",
};

inline constexpr Phrase cancel[] = {
    "stoppa", "ferma", "fermati", "annulla", "basta", "interrompi", "lascia perdere", "cancella",
    "basta cosi", "smettila",
    "stop", "cancel", "abort", "never mind", "nevermind", "stop it", "stop that", "cancel that",
};

inline constexpr Phrase notTalkingToYou[] = {
    "non ti ho chiamato", "non parlavo con te", "non sto parlando con te", "non dicevo a te",
    "non era per te",
    "i wasn t talking to you", "i wasnt talking to you", "not talking to you", "i didn t call you",
    "i didnt call you", "not you",
};

/// One of these words waves the assistant off, alone or among the next ones.
inline constexpr Phrase dismissCores[] = {
    "niente", "nulla", "lascia", "spegniti", "zitto", "zitta", "taci", "silenzio",
    "nothing", "shut", "quiet", "forget", "nevermind", "never",
};

inline constexpr Phrase dismissWords[] = {
    "stare", "perdere", "stai", "pure", "dai", "no", "grazie", "basta", "ok", "it", "vebo", "ehi",
    "e",
    "up", "be", "mind", "please", "thanks", "hey", "go", "away",
};

// Listening, speaking and being seen

inline constexpr Phrase micOff[] = {
    "spegni il microfono", "spegni microfono", "smetti di ascoltare", "non ascoltare",
    "chiudi il microfono", "disattiva il microfono", "microfono off",
    "stop listening", "turn off the mic", "turn off the microphone", "mic off",
    "stop listening to me",
};

inline constexpr Phrase micOn[] = {
    "accendi il microfono", "riaccendi il microfono", "ascolta di nuovo", "torna ad ascoltare",
    "attiva il microfono", "microfono on",
    "start listening", "turn on the mic", "turn on the microphone", "mic on", "listen again",
};

inline constexpr Phrase voiceOff[] = {
    "non parlare", "non parlare piu", "smetti di parlare", "modalita silenziosa", "muta vebo",
    "silenzia vebo", "voce off", "togli la voce", "rispondi per scritto", "rispondimi per scritto",
    "solo testo", "rispondi solo per iscritto", "rispondi per iscritto", "scrivimi e basta",
    "stop talking", "mute yourself", "mute vebo", "silent mode", "text only", "dont talk",
    "don t talk", "voice off", "don t speak", "dont speak", "stop speaking",
};

inline constexpr Phrase voiceOn[] = {
    "torna a parlare", "puoi parlare", "parla di nuovo", "riattiva la voce", "voce on",
    "rispondi a voce", "rimetti la voce",
    "talk again", "start talking", "unmute yourself", "unmute vebo", "voice on", "you can talk",
    "you can talk again", "you can speak", "you can speak again", "speak again", "start speaking",
};

inline constexpr Phrase stealthOn[] = {
    "modalita stealth", "attiva la modalita stealth", "attiva modalita stealth", "attiva stealth",
    "stealth", "vai in stealth", "modalita invisibile", "attiva la modalita invisibile",
    "diventa invisibile",
    "stealth mode", "stealth mode on", "turn on stealth mode", "enable stealth mode", "go stealth",
    "stealth on",
};

inline constexpr Phrase stealthOff[] = {
    "disattiva la modalita stealth", "disattiva modalita stealth", "disattiva stealth",
    "esci dalla modalita stealth", "togli la modalita stealth", "disattiva la modalita invisibile",
    "esci dalla modalita invisibile",
    "stealth mode off", "turn off stealth mode", "disable stealth mode", "exit stealth mode",
    "stealth off",
};

inline constexpr Phrase topicPrefixes[] = {
    "argomento", "l argomento e", "imposta l argomento", "imposta l argomento a",
    "cambia argomento", "cambia argomento in",
    "the topic is", "set the topic to", "topic",
};

/// Ask for Vebo's last words once more.
inline constexpr Phrase repeat[] = {
    "ripeti", "ripetilo", "ripeti per favore", "puoi ripetere", "puoi ripeterlo", "cosa hai detto",
    "che hai detto", "come hai detto", "che cosa hai detto", "non ho capito", "non ho sentito",
    "dillo di nuovo", "ripetere",
    "repeat", "repeat that", "repeat it", "say that again", "say it again", "what did you say",
    "what was that", "come again", "i didn t hear you", "i didn t hear that", "i didn t catch that",
};

// Questions that are answered at once

/// May lead to one of them: "do you know what time it is?", "dimmi che tempo fa".
inline constexpr Phrase questionLeads[] = {
    "dimmi", "mi dici", "mi sai dire", "sai dirmi", "sai", "dammi", "mi dai", "mostrami",
    "fammi vedere", "voglio sapere", "vorrei sapere",
    "tell me", "do you know", "give me", "show me", "i want to know", "i d like to know",
};

/// How the running jobs are going.
inline constexpr Phrase status[] = {
    "come va", "come procede", "come procedono", "stato", "lo stato", "a che punto siamo",
    "a che punto sei", "a che punto sono", "situazione", "aggiornamenti", "novita",
    "status", "how is it going", "how s it going", "whats the status", "what s the status",
    "status update", "progress",
};

/// What the agents have used and spent.
inline constexpr Phrase usage[] = {
    "quanto ho speso", "quanto ho speso oggi", "quanti token ho usato",
    "quanti token ho usato oggi", "consumo di oggi", "come sono messo con i limiti",
    "limiti degli agenti", "utilizzo degli agenti", "quanti token",
    "how much did i spend", "how much did i spend today", "token usage", "my usage", "usage today",
    "how many tokens did i use", "how many tokens did i use today",
};

inline constexpr Phrase clockTime[] = {
    "che ore sono", "che ora e", "che ore sono adesso", "che ora e adesso", "dimmi l ora",
    "mi dici l ora", "sai che ore sono", "l ora",
    "what time is it", "what s the time", "whats the time", "what is the time",
    "what time is it now", "tell me the time", "what time it is", "the time",
};

inline constexpr Phrase clockDate[] = {
    "che giorno e oggi", "che giorno e", "che data e oggi", "che data e", "quanti ne abbiamo oggi",
    "quanti ne abbiamo",
    "what day is it", "what day is it today", "what s the date", "whats the date",
    "what s the date today", "whats the date today", "what is the date", "what is the date today",
    "what s today s date", "what is today s date", "what day it is", "today s date", "the date",
};

// clang-format on

} // namespace vebo::V
