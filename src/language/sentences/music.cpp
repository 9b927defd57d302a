#include "language/music_mix.h"
#include "language/sentences/sentence.h"

namespace vebo::sentences {

namespace {

Match play(const Found &found) {
    return intent::PlayMusic{found["music"].written()};
}

Match playBy(const Found &found) {
    return intent::PlayMusic{found["name"].written()};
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
    return intent::Music{music::MakePlaylist{
        found["title"].normalized(), name ? std::optional(name.normalized()) : std::nullopt}};
}

template <bool next>
Match enqueue(const Found &found) {
    return intent::Music{music::Enqueue{found["title"].normalized(), next}};
}

template <bool on>
Match favorite(const Found & /*found*/) {
    return intent::Music{music::Favorite{on}};
}

Match saveToLibrary(const Found & /*found*/) {
    return intent::Music{music::SaveToLibrary{}};
}

constexpr Sentence table[] = {
    // What the library has goes before a mood: "Calm Down" is a song.
    {"<suona> {music} [<su un servizio>]", "<play> {music} [<on a service>]", play},

    {"<suona> [la|una|un po di|della] [mia|altra] [bella] musica [<su un servizio>]|cambia musica|"
     "<suona> (qualcosa|qualcos altro|qualcosa d altro|una canzone|un brano|qualche canzone|altro) "
     "[<su un servizio>]|altra musica",
     "<play> songs|<play> (some|the|my|other|different|any|some other|some more|some good) "
     "(music|songs|tunes) "
     "[<on a service>]|<play> (something|anything|a song|some song|any song) [else|different] "
     "[<on a service>]|change the music|different music|another mix",
     playMix},
    {"[<suona>] qualcosa [di] [piu] {mood}|<suona> [di] piu {mood}|piu {mood}|"
     "[<suona>] [un po di|della|qualche|una] <canzone> [piu] {mood}",
     "[<play>] something [more] {mood}|<play> [some|a|the] [more] {mood} <songs>|"
     "<play> (something|[some|a] <songs>) (for|to) {mood}|more {mood} music|<play> {mood}",
     playMix},
    {"<suona> [tutti|tutte] (i miei|le mie) [canzoni|brani] (preferiti|preferite) [canzoni|brani]|"
     "<suona> [la] [mia] musica preferita",
     "<play> [all] [of] [some of] my (favorites|favourites|(favorite|favourite|liked) [<songs>])",
     [](const Found &) -> Match { return intent::PlayMix{std::nullopt}; }},

    {"<suona> [la|una] [mia] playlist [di|chiamata] {playlist} [<su un servizio>]",
     "<play> [me] [the|my] playlist [called|named] {playlist} [<on a service>]|"
     "<play> [me] [the|my] [favorite|favourite] {playlist} playlist [<on a service>]",
     playPlaylist},

    {"<suona> [un po di|della|qualche|una] <canzone> <di> {name} <su un servizio>|"
     "<suona> [una|qualche|un|dei|delle] (canzone|canzoni|brano|brani|pezzo) <di> {name} "
     "[<su un servizio>]|"
     "<suona> (un po|qualcosa) <di> {name} [<degli anni>] [<su un servizio>]|"
     "<suona> (i|le) (migliori|ultime|ultimi) [{count}] <canzone> <di> {name} [<su un servizio>]",
     "<play> (a|some|any|something) [good|new|great|old] [{genre}] [<songs>] (by|from) {name} "
     "[<on a service>]|"
     "<play> the (best|latest|newest|top|most popular|greatest|new) [{count}] "
     "(<songs>|album|single) "
     "(by|from|of) "
     "{name} [<on a service>]",
     playBy},
    {"<suona> (l album|il disco) [chiamato|intitolato] {name} [<su un servizio>]|"
     "<suona> (la canzone|il brano|la traccia|il pezzo) (chiamata|chiamato|intitolata|intitolato) "
     "{name} [<su un servizio>]|<suona> {name} <su un servizio>",
     "<play> the (album|record) [called|titled] {name} [<on a service>]|"
     "<play> (the|a) (song|track|tune) (called|titled|named) {name} [<on a service>]|"
     "<play> {name} (album|by the name) [<on a service>]|<play> {name} <on a service>",
     playBy},
    {"<suona> [della] musica {genre} <su un servizio>",
     "<play> [some] {genre} [<songs>] <on a service>",
     [](const Found &found) -> Match { return intent::PlayMusic{found["genre"].written()}; }},
    {"<suona> {some music}|(riproduci|suona) {work}", "<play> {some music}",
     [](const Found &found) -> Match {
         const Words music = found["some music"] ? found["some music"] : found["work"];
         return intent::PlayMusic{music.written()};
     }},

    {"(mi piace|adoro) (questa|questo) <canzone>|metti mi piace|"
     "(aggiungi|metti|salva) [questo|questa|la|il] [<canzone>] (ai|nei|tra i) [miei] preferiti",
     "[i] (like|love) this (song|track|one|tune)|(like|favorite|favourite) this [song|track|one]|"
     "(add|save) [it|[this|the] (song|track)] to [my|the] (favorites|favourites)",
     favorite<true>},
    {"togli [il] mi piace|(togli|rimuovi|leva) [questo|questa|la|il] [<canzone>] dai [miei] "
     "preferiti|non mi piace piu (questa|questo) <canzone>",
     "(unlike|unfavorite) this [song|track|one]|"
     "(remove|take) [it|[this|the] (song|track)] from [my|the] (favorites|favourites)",
     favorite<false>},
    {"(salva|aggiungi) (questa|questo|la|il) <canzone> [(alla|nella) [mia] libreria]|"
     "aggiungi alla [mia] libreria",
     "save this (song|track)|add [it|[this|the] (song|track)] to [my|the] library", saveToLibrary},

    {"(aggiungi|metti|salva) [questo|questa|la|il] [<canzone>] (alla|nella) [mia] playlist {text}",
     "(add|put|save) [it|this|[this|the] (song|track)] (to|in|on) [the|my] playlist {text}|"
     "(add|put|save) [it|this|[this|the] (song|track)] (to|in|on) [the|my] {playlist} playlist",
     addToPlaylist},
    {"(crea|fai|fammi) (una|una nuova|la) playlist [(di|con|per) {title}] "
     "[(chiamata|chiamala|di nome) {name}]",
     "(make|create|build) [me] (a|a new) playlist [(of|with|for) {title}] "
     "[[and] (called|named|call it|name it) {name}]",
     [](const Found &found) -> Match {
         return found["title"] || found["name"] ? makePlaylist(found) : std::nullopt;
     }},

    {"(metti|riproduci|suona) dopo {title}|(metti|riproduci|suona) {title} dopo [questa|questo]",
     "play next {title}|play {title} (next|after this [one|song])", enqueue<true>},
    {"(metti|aggiungi) (in|alla) coda {title}|(metti|aggiungi) {title} (in|alla) coda",
     "queue [up] {title}|add to [the|my] queue {title}|(add|put) {title} (to|in) [the|my] queue",
     enqueue<false>},
};

} // namespace

const Sentences music = table;

} // namespace vebo::sentences
