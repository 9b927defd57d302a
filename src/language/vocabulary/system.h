#pragma once

#include "language/vocabulary/phrase.h"

/// Sound, media keys, the screen and the switches of the system.
namespace vebo::V {

// clang-format off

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

// The same for the brightness: "abbassa un po' la luminosità", "make the screen brighter".

/// These speak of a screenshot without asking for one.
inline constexpr Phrase aboutScreenshots[] = {
    "non", "apri", "mostra", "mostrami", "trova", "cerca", "cancella", "elimina", "invia", "manda",
    "ultimo", "come", "dove", "dov",
    "don", "dont", "not", "open", "show", "find", "delete", "remove", "send", "last", "how",
    "where",
};

inline constexpr Phrase screenshotWords[] = {"screenshot", "screenshots", "schermata"};

// What says "on" or "off" is understood by the words in switches.h.

// clang-format on

} // namespace vebo::V
