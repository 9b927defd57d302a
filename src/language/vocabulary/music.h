#pragma once

#include <utility>

#include "language/vocabulary/phrase.h"

/// Music by name or by mood, and the music library.
namespace vebo::V {

// clang-format off

inline constexpr Phrase musicVerbs[] = {
    "metti", "mettimi", "metti su", "riproduci", "fammi sentire", "fammi ascoltare", "ascolta",
    "voglio ascoltare", "suona",
    "play", "play me", "put on", "i want to listen to", "i d like to listen to",
};

inline constexpr Phrase musicSuffix[] = {
    "su spotify", "su apple music", "su musica",
    "on spotify", "on apple music",
};

// "Metti", "play" and "put on" are also said of other things than music. The brains know better.

/// With one of these words anywhere.
inline constexpr Phrase notMusicWords[] = {
    "pausa", "muto", "silenzioso", "standby", "sospensione", "volume", "luminosita", "luci",
    "temperatura", "lista", "promemoria", "calendario", "agenda", "podcast", "episodio",
    "telegiornale", "loop", "scrivania", "file",
    "pause", "mute", "brightness", "list", "reminder", "calendar", "episode", "audiobook",
    "speaker",
    "speakers", "shuffle", "repeat",
};

/// Or with one of these at its begin.
inline constexpr Phrase notMusicStarts[] = {
    "in ordine", "al lavoro", "in carica", "in funzione", "in moto", "a posto", "a letto",
    "a fuoco", "via il", "via la", "un like", "un video", "il video", "un film", "il film",
    "una barzelletta", "una storia", "il meteo", "il telefono", "il computer",
    "a joke", "a story", "the weather", "a game", "a video", "the video", "a movie", "the movie",
    "less of", "more of", "more like",
};

/// Or when it is all that was named.
inline constexpr Phrase notMusic[] = {
    "questo", "questa", "giu", "su", "via", "radio", "la radio", "notizie", "le notizie", "tavola",
    "la tavola", "il campanello", "scacchi", "a scacchi", "a carte",
    "this", "that", "it", "the radio", "news", "the news", "games", "chess", "cards",
};

inline constexpr Phrase youtubePrefix[] = {
    "cerca su youtube", "cerca youtube", "cercami su youtube", "metti su youtube",
    "guarda su youtube", "trova su youtube",
    "search youtube for", "search on youtube", "search youtube", "youtube search",
    "play on youtube",
};

inline constexpr Phrase youtubeSuffix[] = {"su youtube", "on youtube"};

inline constexpr Phrase changeMix[] = {
    "cambia musica", "altra musica",
    "change the music", "different music", "another mix",
};

/// The same after "play".
inline constexpr Phrase anotherMix[] = {
    "qualcos altro", "qualcosa d altro", "altro", "altra musica",
    "something else", "something different", "other music", "different music",
};

/// Ask for another mood when one follows.
inline constexpr Phrase otherMoodPrefixes[] = {"qualcosa di piu", "piu", "something"};

// The library

inline constexpr Phrase favoriteOn[] = {
    "mi piace questa canzone", "metti mi piace", "aggiungi ai preferiti", "metti nei preferiti",
    "aggiungi questa canzone ai preferiti",
    "like this song", "i like this song", "i love this song", "add to favorites",
    "add this song to favorites", "add this song to my favorites",
};

inline constexpr Phrase favoriteOff[] = {
    "togli mi piace", "togli dai preferiti", "rimuovi dai preferiti",
    "togli questa canzone dai preferiti",
    "unlike this song", "remove from favorites", "remove this song from favorites",
    "remove this song from my favorites",
};

inline constexpr Phrase saveToLibrary[] = {
    "salva questa canzone", "salva la canzone", "aggiungi alla libreria",
    "aggiungi questa canzone alla libreria",
    "save this song", "add to library", "add this song to my library",
    "add this song to the library",
};

inline constexpr Phrase playPlaylist[] = {
    "metti la playlist", "metti la mia playlist", "riproduci la playlist",
    "fai partire la playlist",
    "play playlist", "play the playlist", "play my playlist",
};

inline constexpr Phrase addToPlaylist[] = {
    "aggiungi alla playlist", "aggiungi questa canzone alla playlist",
    "metti questa canzone nella playlist",
    "add to playlist", "add to the playlist", "add to my playlist", "add this song to playlist",
    "add this song to the playlist", "add this song to my playlist",
};

inline constexpr Phrase makePlaylist[] = {
    "crea una playlist", "fai una playlist", "fammi una playlist", "crea una nuova playlist",
    "make a playlist", "make me a playlist", "create a playlist",
};

/// Stand before what the new playlist is made of.
inline constexpr Phrase playlistConnectors[] = {"di", "con", "per", "of", "with", "for"};

/// Stand before its name.
inline constexpr Phrase playlistNamed[] = {"chiamata", "chiamala", "called", "named"};

inline constexpr Phrase enqueueNext[] = {"metti dopo", "riproduci dopo", "play next"};

inline constexpr Phrase enqueue[] = {
    "metti in coda", "aggiungi alla coda", "aggiungi in coda",
    "queue", "queue up", "add to queue", "add to the queue",
};

/// The same, with what is queued in the middle.
inline constexpr std::pair<Phrase, Phrase> enqueueAround[] = {
    {"aggiungi", "alla coda"}, {"metti", "in coda"}, {"add", "to the queue"},
};

// Moods, tested in this order. No word that is common in titles: it would turn a song into a mix.

inline constexpr Phrase calmWords[] = {
    "calmo", "calma", "calme", "rilassante", "rilassanti", "tranquillo", "tranquilla", "chill",
    "dormire",
    "calmer", "calm", "relax", "relaxing", "sleep",
};

inline constexpr Phrase focusPhrases[] = {
    "per concentrarmi", "per studiare", "per lavorare", "for working", "for work",
};

inline constexpr Phrase focusWords[] = {
    "concentrazione", "studio",
    "focus", "study", "studying", "concentration",
};

inline constexpr Phrase energeticWords[] = {
    "energico", "energica", "energetico", "energetica", "carica", "allenamento", "palestra",
    "energetic", "upbeat", "workout", "gym",
};

inline constexpr Phrase happyWords[] = {
    "allegro", "allegra", "allegre", "felice",
    "happy", "happier", "cheerful",
};

/// Say nothing about which music is meant.
inline constexpr Phrase musicFillers[] = {
    "un", "uno", "una", "po", "di", "del", "dei", "della", "il", "lo", "la", "le", "i", "gli", "l",
    "mi", "mia", "mie", "musica", "canzone", "canzoni", "brano", "brani", "qualcosa", "qualche",
    "preferita", "preferite", "preferiti", "miei",
    "a", "music", "favorite", "favorites", "favourite", "favourites", "liked",
    "some", "something", "the", "of", "my", "song", "songs",
};

/// Stand around a song and its artist, besides the fillers.
inline constexpr Phrase artistWords[] = {
    "degli", "delle", "album", "disco", "traccia", "chiamata", "intitolata",
    "by", "from", "record", "track", "called", "titled",
};

// clang-format on

} // namespace vebo::V
