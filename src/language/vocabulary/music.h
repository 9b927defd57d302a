#pragma once

#include "language/vocabulary/small_words.h"

/// Music by name or by mood, and the music library.
namespace vebo::V {

/// What can be heard or seen, but is no music
inline constexpr Phrase recordings[] = {
    "radio", "station", "channel", "fm", "audio", "book", "video", "videos", "film", "movie",
    "movies", "news", "show", "game", "games", "tv", "netflix", "youtube", "library", "computer",
    "beginning", "messages", "message", "recording", "libro", "canale", "stazione", "serie",
    "notizie", "partita", "gioco", "messaggio", "vocale", "registrazione", "file", "errore", "bug",
    "problema",
};

/// They are played as well.
inline constexpr Phrase games[] = {
    "scacchi", "dama", "carte", "briscola", "scopa", "tombola", "nascondino", "calcio", "pallone", "solitario",
    "indovinelli", "quiz",
    "chess", "checkers", "solitaire", "cards", "poker", "blackjack", "bingo", "trivia", "hangman", "charades",
    "monopoly", "scrabble", "sudoku", "minesweeper", "tetris", "tic tac toe", "rock paper scissors",
    "hide and seek", "twenty questions", "truth or dare", "ping pong", "tennis", "football", "soccer",
    "basketball", "baseball", "volleyball", "golf", "catch", "fetch", "tag", "dead", "dumb",
};

inline constexpr Phrase genres[] = {
    "rock", "pop", "jazz", "blues", "soul", "funk", "disco", "house", "techno", "trance", "metal",
    "heavy metal", "punk", "rap", "trap", "hip hop", "r and b", "reggae", "reggaeton", "ska",
    "country", "folk", "gospel", "latin", "salsa", "samba", "bossa nova", "indie", "alternative",
    "grunge", "classical", "baroque", "opera", "ambient", "electronic", "edm", "dubstep", "k pop",
    "classica", "lirica", "elettronica", "leggera", "italiana", "popolare", "dance", "classic rock",
    "soft rock", "hard rock", "lo fi", "lofi", "swing", "new age",
};

// Moods, tested in this order. No word that is common in titles: it would turn a song into a mix.

inline constexpr Phrase calmWords[] = {
    "calmo", "calma", "calme", "rilassante", "rilassanti", "tranquillo", "tranquilla", "chill",
    "dormire",
    "soft", "calmer", "calm", "relax", "relaxing", "sleep", "soothing", "romantic",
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
    "vivace", "festa", "energetic", "upbeat", "lively", "workout", "gym", "party",
};

inline constexpr Phrase happyWords[] = {
    "allegro", "allegra", "allegre", "felice",
    "happy", "happier", "cheerful",
};

/// Stand beside a mood.
inline constexpr Phrase moodFillers[] = {
    "per", "piu", "molto", "concentrarmi", "studiare", "lavorare", "e",
    "bel", "bello", "bella", "buona", "nice", "good", "for", "to", "more", "very", "working", "work", "and",
};

/// What the user has marked.
inline constexpr Phrase favoriteWords[] = {
    "preferita", "preferite", "preferito", "preferiti",
    "favorite", "favorites", "favourite", "favourites", "liked",
};

/// Say nothing about which music is meant.
inline constexpr auto musicFillers = joined(definiteArticles, indefiniteArticles, possessives, {
    "po", "di", "del", "della", "mi", "musica", "canzone", "canzoni", "brano", "brani", "qualcosa",
    "qualche", "tutte", "tutti",
    "music", "all", "only", "any", "something", "of", "song", "songs",
});

/// Stand around a song and its artist, besides the fillers.
inline constexpr Phrase artistWords[] = {
    "album", "disco", "traccia", "chiamata", "intitolata",
    "by", "from", "record", "track", "called", "titled",
};

} // namespace vebo::V
