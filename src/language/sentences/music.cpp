/*
 * Turns requests for music into intents: to play a piece, an artist, an album, a mix or a
 * playlist, to fill the queue, and to keep songs as favorites, in the library or in playlists. A
 * row of the table pairs an Italian and an English pattern with a function, which reads the slots
 * that the pattern filled, such as {name} or {playlist}, and builds the intent. Whether words may
 * fill a music slot is decided by the checks in musicSlots, so the functions here don't test them
 * again. They keep no state, and the order of the rows matters.
 */
#include "language/music_mix.h"
#include "language/sentences/sentence.h"
#include "language/vocabulary/small_words.h"

namespace vebo::sentences {

namespace {

// Shared by the rows that differ only in how they recognise the music. A row that ends in play
// must fill one of the slots listed here, so a new slot has to be added to the list as well.
Match play(const Found &found) {
    // The first slot with words in it wins, and the order matters where a row fills two. In "play
    // some jazz songs by Anna" both {genre} and {name} are filled; {name} stands earlier, so Anna
    // is played.
    for (const char *const slot :
         {"music", "name", "genre", "some music", "work", "piece", "titled piece", "heard piece"})
        if (const Words music = found[slot])
            return intent::PlayMusic{music.name()};
    // Each alternative of the rows that use play has one of these slots, so this is for a pattern
    // that is later written without one.
    return std::nullopt;
}

// The word "album" or "disco" belongs to the pattern and is not part of {name}, so the flag is
// what still tells an album from a song or an artist of the same name.
Match playAlbum(const Found &found) {
    return intent::PlayMusic{.what = found["name"].name(), .isAlbum = true};
}

// Serves a row with {mood} and one without. For "play some music" the slot is empty, so
// MusicMix::mood must accept empty words; where the slot is filled, isMood has already made sure
// that there is a mood.
Match playMix(const Found &found) {
    return intent::PlayMix{MusicMix::mood(found["mood"])};
}

// Names with a favorite word don't get here, since isPlaylist refuses them; "my favorites
// playlist" belongs to the row of favorites.
Match playPlaylist(const Found &found) {
    return intent::Music{music::PlayPlaylist{found["playlist"].normalized()}};
}

Match addToPlaylist(const Found &found) {
    // The name stands in {text} when it follows the word "playlist" and in {playlist} when it
    // comes before, as in "add this to my party playlist". No alternative has both slots.
    const Words playlist = found["text"] ? found["text"] : found["playlist"];
    return intent::Music{music::AddToPlaylist{playlist.normalized()}};
}

// Takes the songs from {label} and the playlist's name from {name}, in either order: "with jazz
// called party" and "called party with jazz" give the same intent.
Match makePlaylist(const Found &found) {
    const Words songs = found["label"], name = found["name"];
    // One of the two is enough, but a bare "make a playlist" fits the pattern with neither and
    // yields nothing. Match is spelled out because an intent and nullopt have no common type for
    // the conditional.
    return songs || name ? Match(intent::Music{
                               music::MakePlaylist{songs.name(), unlessEmpty(name.normalized())}})
                         : std::nullopt;
}

// True puts the title right after the current song, false in the queue. The check behind {title}
// refuses "next" and "dopo", so in "play Hello next" the title is "Hello" alone.
template <bool next>
Match enqueue(const Found &found) {
    return intent::Music{music::Enqueue{found["title"].normalized(), next}};
}

// The phrases speak of "this song" and the intent holds no title, so whoever carries it out must
// know which song is meant.
template <bool on>
Match favorite(const Found & /*found*/) {
    return intent::Music{music::Favorite{on}};
}

// Rows that say clearly what is wanted come before looser ones. The last row, with {piece}, has
// little more than the verb to go by and would also take words meant for other rows: "play next
// Blue Moon" has to meet the queue row first. A new row belongs above those that could swallow its
// sentences.
constexpr Sentence table[] = {
    {"<suona> (l album|il disco) {name} [<su un servizio>]",
     "<play> [the] (album|record) {name} [<on a service>]", playAlbum},
    // What the library has goes before a mood: "Calm Down" is a song.
    {"<suona> [un po <di>] {music} [<su un servizio>]",
     "<play> {music} [<on a service>]|put [some] {music} on", play},

    {"<suona> [la|della|un po di|altra] musica|(cambia|altra) musica|<suona> (qualcosa [di "
     "(bello|nuovo|diverso)]|qualcos altro|una [bella] canzone|qualche canzone) [<su un servizio>]|"
     "[<suona> [musica]] in modo casuale",
     "<play> [some|the|my|other|different] [more|good|random] (music|songs)|"
     "<play> (something [else|different|good|new]|a [random|different] song) [<on a service>]|"
     "put some music on|[some] music|shuffle [my|the] (music|songs|library)|"
     "change the music|different music|another mix",
     playMix},
    {"[<suona>] qualcosa [di] [piu] {mood}|<suona> una playlist {mood}|[<suona>] "
     "[un po di|della|qualche|una] <canzone> [piu] {mood}",
     "[<play>] something [more] {mood}|<play> [some|a|the] [more] {mood} <songs>|"
     "<play> (something|[some|a] <songs>) (for|to) {mood}|<play> {mood}|more {mood} <songs>",
     playMix},
    {"<suona> [tutti|tutte] (i [miei]|le mie) [canzoni|brani] (preferiti|preferite) "
     "[canzoni|brani]|<suona> [la] [mia] (musica|canzone) preferita|<suona> "
     "(le canzoni|i brani|la musica|una canzone|qualcosa) che (mi piace|mi piacciono|ho segnato)",
     "(<play>|shuffle) [all] [of] [some of] (my (favorites|favourites) [playlist]|my ("
     "favorite|favourite|liked) [<songs>]|[the] <songs> [that] i (like|liked|love|marked))",
     [](const Found &) -> Match { return intent::PlayMix{.isOfFavorites = true}; }},

    {"(<suona>|avvia) [la|una] [mia] playlist [<di>|chiamata] {playlist} [<su un servizio>]|"
     "la mia playlist {playlist}",
     "(<play>|start) [the|my] playlist [called|named] {playlist} [<on a service>]|"
     "(<play>|start) [the|my] [favorite|favourite] {playlist} playlist [<on a service>]",
     playPlaylist},

    {"<suona> (l artista|il cantante|la cantante|il gruppo|la band) {name} [<su un servizio>]|"
     "<suona> qualcosa (dell artista|<di> (cantante|gruppo|band)) {name} [<su un servizio>]",
     "<play> the (artist|singer|band|group) {name} [<on a service>]", play},
    {"<suona> (qualcosa|una canzone|l ultimo (album|disco)|<il> (migliori|ultime|ultimi|nuove) "
     "[{count}] <canzone>) <di> {name} [<su un servizio>]|<riproduci> un po <di> {name} "
     "[<su un servizio>]|<suona> {name} <su un servizio>|[<suona>] [un po di|della] musica {genre} "
     "[<su un servizio>]",
     "<play> (something|anything|(a|some|any) [{genre}] <songs>|[the] <latest> [{count}] "
     "[<songs>|album]) by {name} [<on a service>]|<play> {name} <on a service>|"
     "<play> [some] {genre} [<songs>] <on a service>|(i want|i d like|give me) some {genre} "
     "[<songs>]",
     play},
    {"<suona> [[un po] <di>] {some music}|(riproduci|riproducimi|fammi sentire) {work} "
     "[<su un servizio>]",
     "<play> [only|just] {some music} [<on a service>]|put {some music} on", play},

    {"(mi piace|adoro) [<tanto>] (questa|questo) <canzone>|(questa|questo) <canzone> mi piace "
     "[<tanto>]|metti mi piace [a (questa|questo) <canzone>]|(aggiungi|metti|salva) "
     "[questo|questa|la|il] [<canzone>] (ai|nei|tra i) [miei] "
     "preferiti",
     "[i] [really] (like|love) this (song|track|one|tune)|(like|favorite|favourite) this "
     "[song|track|one]|(add|save|put) [<this song>] (to|in) [my|the] (favorites|favourites)",
     favorite<true>},
    {"togli [il] mi piace|(togli|rimuovi|leva) [questo|questa|la|il] [<canzone>] dai [miei] "
     "preferiti|non mi piace piu (questa|questo) <canzone>",
     "(unlike|unfavorite) this [song|track|one]|(remove|take) [<this song>] from [my|the] "
     "(favorites|favourites)",
     favorite<false>},
    {"(salva|aggiungi) (questa|questo|la|il) <canzone> [(alla|nella) [mia] libreria]|"
     "aggiungi alla [mia] libreria",
     "save this (song|track|tune)|add [<this song>] to [my|the] library",
     [](const Found &) -> Match { return intent::Music{music::SaveToLibrary{}}; }},

    {"(aggiungi|metti|salva) [questo|questa|la|il] [<canzone>] (alla|nella) [mia] playlist {text}",
     "(add|put|save) [<this song>] (to|in|on) [the|my] playlist {text}|"
     "(add|put|save) [<this song>] (to|in|on) [the|my] {playlist} playlist",
     addToPlaylist},
    {"(crea|fai|fammi) (una|una nuova|la) playlist ((chiamata|di nome) {name} con "
     "{label}|[(di|con|per) {label}] [(chiamata|chiamala|di nome) {name}])",
     "(make|create|build) [me] (a|a new) playlist ((called|named) {name} with "
     "{label}|[(of|with|for) {label}] [[and] (called|named|call it|name it) {name}])",
     makePlaylist},

    {"(metti|riproduci|suona) dopo {title}|(metti|riproduci|suona) {title} dopo [questa|questo]",
     "play next {title}|play {title} (next|after this [one|song])", enqueue<true>},
    {"(metti|aggiungi) (in|alla) coda {title}|(metti|aggiungi) {title} (in|alla) coda",
     "queue [up] {title}|add to [the|my] queue {title}|(add|put) {title} (to|in) [the|my] queue",
     enqueue<false>},

    {"(riproduci|riproducimi|suona|suonami) {piece} [<su un servizio>]|"
     "(metti [su]|mettimi [su]|ascolta) [un po di] {titled piece}|"
     "(ascoltare|(fammi|fai) (sentire|ascoltare)) [un po di] {heard piece}",
     "play [me] {piece} [<on a service>]|put {titled piece} on|<play> [some] {titled piece} [<on a "
     "service>]",
     play},
};

} // namespace

const Sentences music = table;

} // namespace vebo::sentences
