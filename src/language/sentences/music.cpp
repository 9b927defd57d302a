#include "language/music_mix.h"
#include "language/sentences/sentence.h"
#include "language/vocabulary/small_words.h"

namespace vebo::sentences {

namespace {

Match play(const Found &found) {
    for (const char *const slot : {"music", "genre", "some music", "work"})
        if (const Words music = found[slot])
            return intent::PlayMusic{music.name()};
    return std::nullopt;
}

Words named(const Found &found) {
    constexpr V::Phrase sorts[] = {"artista",    "l artista",      "dell artista", "del gruppo",
                                   "della band", "della cantante", "del cantante", "the artist",
                                   "the singer", "the group"};
    const Words name = found["name"] ? found["name"] : found["artist"];
    const Words rest = name.skip(sorts);
    return rest ? rest : name;
}

Match playBy(const Found &found) {
    return intent::PlayMusic{named(found).name()};
}

/// Behind a verb that is said of nothing but sound. "Il citofono" is no name, but "La Cura" and
/// "the rolling stones" are.
Match playHeard(const Found &found) {
    const Words artist = found["artist"] ? found["artist"] : found["work"];
    const Words name = artist.skip(V::definiteArticles);
    const bool isThing = name.count() == 1 && artist.count() > 1 && !name.isCapitalized();
    if (isThing)
        return std::nullopt;
    return intent::PlayMusic{artist.name()};
}

Match playAlbum(const Found &found) {
    return intent::PlayMusic{.what = named(found).name(), .isAlbum = true};
}

Match playMix(const Found &found) {
    return intent::PlayMix{MusicMix::mood(found["mood"])};
}

Match playPlaylist(const Found &found) {
    return intent::Music{music::PlayPlaylist{found["playlist"].normalized()}};
}

Match addToPlaylist(const Found &found) {
    const Words playlist = found["text"] ? found["text"] : found["playlist"];
    return intent::Music{music::AddToPlaylist{playlist.normalized()}};
}

Match makePlaylist(const Found &found) {
    const Words name = found["name"];
    if (!found["title"] && !name)
        return std::nullopt;
    return intent::Music{
        music::MakePlaylist{found["text"] ? found["text"].name() : found["title"].normalized(),
                            name ? std::optional(name.normalized()) : std::nullopt}};
}

template <bool next>
Match enqueue(const Found &found) {
    return intent::Music{music::Enqueue{found["title"].normalized(), next}};
}

template <bool on>
Match favorite(const Found & /*found*/) {
    return intent::Music{music::Favorite{on}};
}

constexpr Sentence table[] = {
    {"<suona> (un|il|l|l ultimo|il nuovo) (album|disco|singolo) [nuovo] <di> {name} [<su un "
     "servizio>]",
     "<play> (an|a|the) [<latest>] (album|record) ((by|of) {name}|from {artist}) [<on a service>]|"
     "<play> the <latest> {artist} (album|single|record) [<on a service>]|"
     "<play> [only] [the] {artist} s [<latest>] (<songs>|album|single) [<on a service>]",
     playBy},
    {"<suona> (l album|il disco) [chiamato|intitolato] {name} [<su un servizio>]",
     "<play> [the] (album|record) [called|titled] {name} [<on a service>]|"
     "<play> [the] {artist} album [<on a service>]",
     playAlbum},
    {"", "<play> [the] {artist} album by {name} [<on a service>]",
     [](const Found &found) -> Match {
         return intent::PlayMusic{.what = found["artist"].name() + " by " + found["name"].name(),
                                  .isAlbum = true};
     }},
    // What the library has goes before a mood: "Calm Down" is a song.
    {"<suona> [un po <di>] {music} [<su un servizio>]",
     "<play> {music} [<on a service>]|put [some] {music} on", play},

    {"<suona> [la|una|un po di|della] [mia|altra] [bella] musica|cambia musica|"
     "<suona> (qualcosa [di (bello|nuovo|diverso)]|qualcos altro|qualcosa d altro|"
     "(una [bella] canzone|un [bel] brano) [a (caso|piacere)]|qualche canzone|altro) "
     "[<su un servizio>]|altra musica|[dammi] (un po di|della) musica|[<suona> [la] [mia] "
     "[musica]] in modo casuale",
     "<play> songs|<play> (some|the|my|other|different|any|some other|some more|some good|random) "
     "(music|songs|tunes) [<on a service>]|<play> (something|anything|a "
     "[random|different|new|good] (song|tune)|some song|any song) [else|different|good|new] "
     "[<on a service>]|surprise me with [some] (music|a song)|<play> [some] "
     "(music|songs|something) from my (library|collection)|put some music on|"
     "<play> [some|my] <songs> on shuffle|[some] music|shuffle [all] [my|the] "
     "(music|songs|library|playlist)|change the music|different music|another mix",
     playMix},
    {"[<suona>] qualcosa [di] [piu] {mood}|<suona> [di] piu {mood}|<suona> una playlist {mood}|"
     "[<suona>] [un po di|della|qualche|una] <canzone> [piu] {mood}",
     "[<play>] something [more] {mood}|<play> [some|a|the] [more] {mood} <songs>|"
     "<play> (something|[some|a] <songs>) (for|to) {mood}|more {mood} music|<play> {mood}|"
     "<play> a {mood} (playlist|mix)",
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

    {"<suona> [un po di|della|qualche|una|<il>] <canzone> <di> {name} <su un servizio>|"
     "<suona> [una|qualche|un|dei|delle] (canzone|canzoni|brano|brani|pezzo) <di> {name} "
     "[<su un servizio>]|<suona> (della|delle|dei|un po di|le|i) <canzone> {word} <di> {name} "
     "[<su un servizio>]|<suona> <il> <canzone> piu {word} <di> {name} [<su un servizio>]|"
     "<suona> qualcosa <di> {name} [<degli anni>] [<su un servizio>]|<riproduci> un po <di> "
     "{name} [<degli anni>] [<su un servizio>]|<suona> (il meglio|i successi) <di> {name} "
     "[<su un servizio>]|<suona> <il> (migliori|migliore|ultime|ultimi|ultima|ultimo|nuova|nuove|"
     "nuovo|nuovi) [{count}] <canzone> <di> {name} [<su un servizio>]",
     "<play> (the <latest> by|(the best|all|everything) (of|by)|everything from) {name}|"
     "<play> (a|some|any) {word} <songs> (by {name}|(from|of) {artist})|<play> "
     "(a|some|any|something|anything|only) [good|new|great|old] [{genre}] [<songs>] (by {name}|"
     "(from|of) {artist}) [<on a service>]|<play> [the] <latest> [{count}] (<songs>|album|single) "
     "(by {name}|(from|of) {artist}) [<on a service>]|<play> [some|the] {artist} [greatest] "
     "(hits|tracks|tunes|records) [<on a service>]|<play> (a|an) {artist} (track|tune|album|record|"
     "playlist) [<on a service>]|(start|open) [the] (song|track) [called] {name} [<on a service>]|"
     "(start|open) [some|the] (songs|music) (by|from) {artist} [<on a service>]",
     playBy},
    {"<suona> [un po di|della] [musica] {genre} <su un servizio>|"
     "<suona> (una|un|qualche|delle|dei) <canzone> {genre}|[dammi] [un po di|della] musica {genre}",
     "<play> [some] {genre} [<songs>] <on a service>|<play> (a|any) {genre} (song|track|tune)|"
     "[i want|give me|i m in the mood for|turn on] some {genre} [<songs>]",
     play},
    {"<suona> (la canzone|il brano|la traccia|il pezzo) (chiamata|chiamato|intitolata|intitolato|"
     "cantata da|cantato da) {name} [<su un servizio>]|<suona> (l artista|il cantante|la cantante|"
     "il gruppo|la band) {name} [<su un servizio>]|<suona> {name} <su un servizio>",
     "<play> the (artist|singer|band|group) {name} [<on a service>]|"
     "<play> (the|that|a) (song|track|tune) (called|titled|named|(sung|performed) by) {name} "
     "[<on a service>]|<play> {name} by the name [<on a service>]|<play> {name} <on a service>",
     playBy},
    {"(riproduci|riproducimi) {artist} [<su un servizio>]|"
     "(fammi sentire|fammi ascoltare|ascoltare|sentire) {work}",
     "(listen to|hear) [some|a bit of] {artist}", playHeard},
    {"<suona> [[un po] <di>] {some music}|(riproduci|suona) {work} [<su un servizio>]",
     "<play> [only|just] {some music}|put {some music} on", play},

    {"(mi piace|adoro) [<tanto>] (questa|questo) <canzone>|(questa|questo) <canzone> mi piace "
     "[<tanto>]|metti mi piace [a (questa|questo) <canzone>]|(aggiungi|metti|salva) "
     "[questo|questa|la|il] [<canzone>] (ai|nei|tra i) [miei] preferiti",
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
    {"(crea|fai|fammi) (una|una nuova|la) playlist ((chiamata|di nome) {name} con {text}|"
     "[(di|con|per) {title}] [(chiamata|chiamala|di nome) {name}])",
     "(make|create|build) [me] (a|a new) playlist ((called|named) {name} with {text}|"
     "[(of|with|for) {title}] [[and] (called|named|call it|name it) {name}])",
     makePlaylist},

    {"(metti|riproduci|suona) dopo {title}|(metti|riproduci|suona) {title} dopo [questa|questo]",
     "play next {title}|play {title} (next|after this [one|song])", enqueue<true>},
    {"(metti|aggiungi) (in|alla) coda {title}|(metti|aggiungi) {title} (in|alla) coda",
     "queue [up] {title}|add to [the|my] queue {title}|(add|put) {title} (to|in) [the|my] queue",
     enqueue<false>},
};

} // namespace

const Sentences music = table;

} // namespace vebo::sentences
