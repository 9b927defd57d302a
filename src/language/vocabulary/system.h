#pragma once

#include "language/vocabulary/phrase.h"

/// Sound, media keys, the screen and the switches of the system.
namespace vebo::V {

// clang-format off

inline constexpr Phrase volumeUp[] = {
    "alza il volume", "alza volume", "alza l audio", "alza", "volume su", "piu volume",
    "volume piu alto", "aumenta il volume", "aumenta volume", "alza un po il volume", "alza un po",
    "volume up", "turn up the volume", "turn the volume up", "turn it up", "louder",
    "raise the volume", "speak louder", "speak up", "parla piu forte",
};

inline constexpr Phrase volumeDown[] = {
    "abbassa il volume", "abbassa volume", "abbassa l audio", "abbassa", "volume giu",
    "meno volume", "volume piu basso", "diminuisci il volume", "diminuisci volume",
    "abbassa un po il volume", "abbassa un po", "troppo forte", "e troppo forte",
    "volume down", "turn down the volume", "turn the volume down", "turn it down", "quieter",
    "lower the volume", "too loud", "it s too loud", "that s too loud", "speak more quietly",
};

/// May follow either: "turn it up a bit".
inline constexpr Phrase slightly[] = {"a bit", "a little", "a little bit", "some more"};

inline constexpr Phrase mute[] = {
    "muto", "metti muto", "metti in muto", "silenzia", "silenzio", "togli l audio", "togli audio",
    "disattiva l audio", "disattiva audio",
    "mute", "mute audio", "audio off", "mute the sound", "mute the audio", "mute the volume",
    "mute everything",
};

inline constexpr Phrase unmute[] = {
    "togli muto", "togli il muto", "riattiva l audio", "riattiva audio", "attiva l audio",
    "unmute", "audio on",
};

/// For levels alone; durations know more numbers.
inline constexpr Meaning<int> numberWords[] = {
    {"zero", 0}, {"dieci", 10}, {"venti", 20}, {"trenta", 30}, {"quaranta", 40}, {"cinquanta", 50},
    {"sessanta", 60}, {"settanta", 70}, {"ottanta", 80}, {"novanta", 90}, {"cento", 100},
    {"massimo", 100}, {"max", 100}, {"meta", 50}, {"eighty", 80},
    {"ten", 10}, {"twenty", 20}, {"thirty", 30}, {"forty", 40}, {"fifty", 50}, {"sixty", 60},
    {"seventy", 70}, {"ninety", 90}, {"hundred", 100}, {"full", 100}, {"maximum", 100}, {"half", 50},
};

inline constexpr Phrase pause[] = {
    "pausa", "metti in pausa", "metti pausa", "ferma la musica", "pausa musica", "mettila in pausa",
    "pause", "pause music", "stop music", "stop the music", "pause it", "pause this",
};

inline constexpr Phrase resume[] = {
    "riprendi", "riprendi la musica", "riproduci", "fai partire la musica", "metti la musica",
    "metti play", "accendi la musica",
    "play", "resume", "play music", "unpause", "turn on the music", "turn the music on",
    "turn on some music",
};

inline constexpr Phrase playPause[] = {"play pause"};

inline constexpr Phrase nextTrack[] = {
    "prossima canzone", "prossima traccia", "prossimo brano", "canzone successiva",
    "traccia successiva", "brano successivo", "salta", "salta canzone", "salta brano",
    "metti la prossima", "metti la successiva", "metti il prossimo", "la prossima", "la successiva",
    "prossima", "successiva", "passa alla prossima", "vai alla prossima", "vai alla successiva",
    "passa alla successiva", "cambia canzone", "cambia brano", "cambia pezzo",
    "metti un altra canzone", "un altra canzone", "salta questa", "salta questa canzone", "skippa",
    "skippa questa", "avanti", "prossimo pezzo", "pezzo successivo",
    "next", "next song", "next track", "play next", "skip", "skip song", "next one",
    "play the next one", "play the next song", "skip this", "skip this song", "skip it",
    "another song", "change the song",
};

inline constexpr Phrase previousTrack[] = {
    "canzone precedente", "traccia precedente", "brano precedente", "metti la precedente",
    "metti il precedente", "la precedente", "precedente", "torna alla precedente",
    "vai alla precedente", "passa alla precedente", "rimetti quella di prima",
    "metti quella di prima", "quella di prima", "rimetti la canzone di prima",
    "la canzone di prima", "pezzo precedente", "indietro",
    "previous", "previous song", "previous track", "last song", "previous one",
    "play the previous one", "play the previous song", "go back a song", "the one before",
};

inline constexpr Phrase restartTrack[] = {
    "ricomincia la canzone", "da capo", "dall inizio", "rimetti dall inizio", "riavvia la canzone",
    "ricomincia il brano", "rimettila", "mettila di nuovo",
    "play it again", "play that again", "restart the song", "restart song", "from the beginning",
    "start over",
};

// The same keys in other words: one of these five kinds, and what is played.

inline constexpr Phrase pauseWords[] = {
    "pausa", "ferma", "interrompi", "spegni", "togli",
    "pause", "stop", "off",
};

inline constexpr Phrase resumeWords[] = {
    "riprendi", "continua",
    "resume", "unpause", "continue", "keep",
};

inline constexpr Phrase forwardWords[] = {
    "prossimo", "prossima", "successivo", "successiva", "seguente", "dopo", "salta",
    "next", "skip",
};

inline constexpr Phrase backwardWords[] = {
    "precedente", "prima", "indietro", "ultimo", "ultima",
    "previous", "last", "back",
};

inline constexpr Phrase againWords[] = {"nuovo", "capo", "inizio", "again", "beginning"};

inline constexpr Phrase playedWords[] = {
    "musica", "canzone", "brano", "traccia", "pezzo", "riproduzione", "video", "podcast",
    "music", "song", "track", "playback", "playing",
};

inline constexpr Phrase mediaFillers[] = {
    "metti", "rimetti", "riproduci", "suona", "vai", "avanti", "passa", "torna", "prosegui", "in",
    "il", "la", "l", "al", "alla", "con", "di", "da", "dall", "questo", "questa",
    "play", "put", "go", "on", "to", "with", "the", "this", "that", "current", "from", "turn",
};

// The volume in other words: "alza un po' la musica", "make it a bit louder".

inline constexpr Phrase louder[] = {
    "alza", "aumenta", "piu forte", "piu alto", "piu alta",
    "up", "raise", "increase", "louder",
};

inline constexpr Phrase quieter[] = {
    "abbassa", "diminuisci", "riduci", "piu piano", "piu basso", "piu bassa",
    "down", "lower", "decrease", "quieter", "softer",
};

/// One of these must be there, since other things go up and down too.
inline constexpr Phrase soundSigns[] = {
    "volume", "audio", "suono", "musica", "piu forte", "piu piano",
    "music", "sound", "song", "louder", "quieter", "softer",
};

inline constexpr Phrase soundFillers[] = {
    "vebo", "metti", "fai", "rendi", "il", "la", "l", "lo", "un", "po", "poco", "pochino", "di",
    "del", "della", "dell", "piu", "forte", "alto", "alta", "piano", "basso", "bassa",
    "turn", "make", "play", "the", "my", "it", "a", "bit", "little", "much",
};

// The same for the brightness: "abbassa un po' la luminosità", "make the screen brighter".

inline constexpr Phrase brighter[] = {
    "alza", "aumenta", "piu luminoso", "piu luminosa", "piu chiaro",
    "up", "raise", "increase", "brighter",
};

inline constexpr Phrase dimmer[] = {
    "abbassa", "diminuisci", "riduci", "meno luminoso", "meno luminosa", "piu scuro",
    "down", "lower", "decrease", "reduce", "dimmer", "darker", "dim",
};

inline constexpr Phrase brightnessSigns[] = {
    "luminosita", "schermo", "monitor",
    "brightness", "screen", "display",
};

inline constexpr Phrase brightnessFillers[] = {
    "rendi", "fai", "la", "lo", "il", "dello", "un", "po", "poco", "di", "piu", "meno", "luminoso",
    "luminosa", "chiaro", "scuro",
    "turn", "make", "the", "my", "of", "a", "bit", "little",
};

/// What stands before the level in "metti il volume a trenta", and after it.
inline constexpr Phrase levelLeads[] = {
    "vebo", "metti", "mettimi", "mettere", "imposta", "impostare", "porta", "portare", "regola",
    "cambia", "il", "volume", "livello", "del", "della", "dell", "musica", "audio", "a", "al",
    "set", "put", "turn", "change", "make", "bring", "the", "my", "music", "sound", "system",
    "level", "to", "at", "one",
};

inline constexpr Phrase levelUnits[] = {"%", "per", "cento", "percento", "percent", "volume"};

/// With these a number is a level only after "to": "by 10" and "di 10" are steps.
inline constexpr Phrase directionWords[] = {
    "alza", "alzare", "abbassa", "abbassare", "aumenta", "aumentare", "diminuisci", "riduci",
    "up", "down", "raise", "lower", "increase", "decrease",
};

inline constexpr Phrase levelMarkers[] = {"a", "al", "to"};

/// These speak of a screenshot without asking for one.
inline constexpr Phrase aboutScreenshots[] = {
    "non", "apri", "mostra", "mostrami", "trova", "cerca", "cancella", "elimina", "invia", "manda",
    "ultimo", "come", "dove", "dov",
    "don", "dont", "not", "open", "show", "find", "delete", "remove", "send", "last", "how",
    "where",
};

inline constexpr Phrase lock[] = {
    "blocca lo schermo", "blocca schermo", "blocca il mac", "blocca il computer", "blocca il pc",
    "blocca",
    "lock screen", "lock the screen", "lock my mac", "lock the mac", "lock computer", "lock",
    "lock my screen", "lock my computer", "lock the computer", "lock my laptop", "lock the laptop",
};

inline constexpr Phrase sleepDisplay[] = {
    "spegni lo schermo", "spegni schermo", "spegni il display", "spegni display",
    "sleep display", "turn off the screen", "turn off the display", "turn off display",
    "display off", "screen off",
};

inline constexpr Phrase screenshotWords[] = {"screenshot", "screenshots", "schermata"};

inline constexpr Phrase battery[] = {
    "quanta batteria ho", "quanta batteria", "quanta batteria mi resta", "livello batteria",
    "livello della batteria", "batteria", "stato della batteria", "quanta carica ho",
    "quanta batteria mi rimane", "quanta batteria rimane", "quanta batteria resta",
    "a quanto sta la batteria", "a quanto e la batteria", "come sta la batteria",
    "battery", "battery level", "how much battery", "how much battery do i have",
    "how much battery is left", "battery status", "how much battery do i have left",
    "how much battery have i got", "how much battery have i got left", "battery percentage",
    "what s the battery level", "what s my battery level", "what s the battery at",
    "what s my battery at", "how s the battery", "how s my battery",
};

// What says "on" or "off" is understood by the words in switches.h.

inline constexpr Phrase darkOn[] = {
    "modalita scura", "metti la modalita scura", "tema scuro", "metti il tema scuro",
    "dark mode", "switch to dark mode",
};

inline constexpr Phrase darkOff[] = {
    "modalita chiara", "metti la modalita chiara", "tema chiaro", "metti il tema chiaro",
    "light mode", "switch to light mode",
};

inline constexpr Phrase darkToggle[] = {"cambia tema", "inverti il tema", "toggle dark mode"};

inline constexpr Phrase brightUp[] = {
    "alza la luminosita", "aumenta la luminosita", "piu luminosita", "schermo piu luminoso",
    "brightness up", "increase brightness", "turn up the brightness", "brighter",
};

inline constexpr Phrase brightDown[] = {
    "abbassa la luminosita", "diminuisci la luminosita", "meno luminosita", "schermo meno luminoso",
    "brightness down", "decrease brightness", "turn down the brightness", "dimmer",
};

/// Do not disturb, asked for without "on".
inline constexpr Phrase focusOn[] = {
    "non disturbare", "metti non disturbare", "modalita concentrazione",
    "do not disturb",
};

// clang-format on

} // namespace vebo::V
