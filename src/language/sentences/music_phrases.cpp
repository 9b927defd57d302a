#include "language/sentences/slots.h"

#include "language/duration_words.h"
#include "language/music_mix.h"
#include "language/sentences/phrasing.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/music.h"

namespace vebo::sentences {

namespace {

constexpr auto beforeArtists = V::joined(V::belonging, {"by", "from"});

bool isKnownMusic(const Words &words, const ParseContext &context) {
    if (!context.isMusic)
        return false;
    if (context.isMusic(words.normalized()))
        return true;
    for (int i = 1; i + 1 < words.count(); ++i)
        if (isOneOf(words[i], beforeArtists) && context.isMusic(words.first(i).normalized()) &&
            context.isMusic(words.from(i + 1).normalized()))
            return true;
    return false;
}

/// "The message from Anna" is no song, but "Radio Song" is one.
bool isRecording(const Words &words) {
    const Words named = words.skip(V::articles);
    return named && named.count() < words.count() && isOneOf(named[0], V::recordings) &&
           (named.count() == 1 || isOneOf(named[1], beforeArtists) ||
            isOneOf(named[1], V::recordings));
}

/// With a sign that it is music: a genre, "songs", "by".
bool isSomeMusic(const Words &words, const ParseContext &context) {
    static const Phrasing music(
        "{genre}|musica {genre}|[tutte|tutti] [le|i|la] <canzone> <di> {artist}|"
        "(la canzone|il brano|il pezzo) {title}|<canzone> anni {title}|"
        "[la] colonna sonora [<di> {name}]",
        "[some] {genre} [<songs>]|[all] [the] (music|songs|song) (by|from|of) {artist}|"
        "(the|that) (song|track) {title}|{name} by {artist}|[some|a|an|any|all|the] {artist} "
        "(songs|song|music|best track)|[the|my] [{artist}] soundtrack [(of|to|from) {name}]");
    return !isRecording(words) && music.fits(words, context);
}

/// With its artist, after a verb that is said of nothing but sound: "Vento del Nord di Marta".
bool isWork(const Words &words, const ParseContext &context) {
    static const Phrasing works("{name} <di> {artist}", "{title} by {title}");
    constexpr V::Phrase places[] = {"su"}; // "la nuova melodia su … di Marta"
    return !isRecording(words) && !words.from(1).containsAnyOf(places) &&
           works.fits(words, context);
}

bool isMood(const Words &words, const ParseContext & /*context*/) {
    constexpr V::Phrase titled[] = {"the song", "the track", "la canzone", "il brano"};
    return !words.prefix(titled) && MusicMix::mood(words) && MusicMix::isVague(words);
}

bool isPlaylist(const Words &words, const ParseContext & /*context*/) {
    constexpr V::Phrase joining[] = {"made", "entire", "whole", "a",      "an",     "from", "in",
                                     "on",   "my",     "and",   "with",   "you",    "all",  "by",
                                     "un",   "una",    "da",    "number", "numero", "e",    "con",
                                     "mia",  "per",    "last",  "nella",  "ultima"};
    static const Phrasing service("[<di>] <servizio>", "");
    return !service.fits(words) && !words.containsAnyOf(joining) &&
           !words.containsAnyOf(V::favoriteWords) && !meaningOf(words.text(), V::ordinals);
}

constexpr V::Phrase kinds[] = {"music", "musica", "songs", "canzoni"};

/// "1984", "1990s"
bool isYear(std::string_view word) {
    constexpr size_t digits = 4;
    return beginsWithDigit(word) && (word.ends_with('s') || word.size() == digits);
}

/// "sixties"
bool isDecade(std::string_view word) {
    if (!word.ends_with("ties"))
        return false;
    const QString tens = QString::fromLatin1(word.data(), qsizetype(word.size() - 3)) + 'y';
    return DurationWords::number(tens).has_value();
}

/// Of a song or an artist: "the one that goes like this" is none.
bool isName(const Words &words, const ParseContext & /*context*/) {
    constexpr V::Phrase openings[] = {
        "who", "that", "che", "i",    "my",   "di",    "by",  "of",   "from",   "next",
        "for", "mio",  "mia", "anni", "dall", "again", "now", "sung", "called", "immediately"};
    constexpr V::Phrase things[] = {
        "album",    "song",    "band",     "artist",     "playlist",   "genre",
        "canzone",  "gruppo",  "genere",   "background", "sottofondo", "chapter",
        "capitolo", "podcast", "podcasts", "audiobook",  "audiolibro", "episode",
        "episodio", "puntata", "singer",   "version",    "versione",   "cantante"};
    constexpr V::Phrase orders[] = {"degli anni", "dagli anni", "in order", "in ordine"};
    return !isOneOf(words[0], openings) && !words.isOneOf(kinds) && !words.containsAnyOf(things) &&
           !words.holds(orders) && !isDecade(words[words.count() - 1]);
}

/// Of somebody or something that can be played, where nothing else says that it is a name: no
/// description ("old", "1990s") and no other recording ("the podcast").
bool isArtist(const Words &words, const ParseContext &context) {
    constexpr V::Phrase describing[] = {
        "most",    "number",    "next",  "a",      "an",       "some",     "any",     "all",
        "our",     "your",      "me",    "you",    "hear",     "around",   "along",   "us",
        "what",    "how",       "about", "last",   "latest",   "newest",   "new",     "old",
        "older",   "best",      "top",   "good",   "great",    "random",   "both",    "slower",
        "faster",  "different", "more",  "recent", "popular",  "favorite", "first",   "second",
        "third",   "only",      "un",    "uno",    "una",      "dei",      "delle",   "degli",
        "qualche", "tutto",     "tutti", "whole",  "entire",   "tutte",    "ultimo",  "ultima",
        "ultimi",  "ultime",    "nuovo", "nuova",  "prossimo", "prossima", "qualcosa"};
    const Words named = words.skip(V::definiteArticles);
    if (!named || isOneOf(named[0], describing) || isOneOf(named[0], V::possessives) ||
        isOneOf(named[0], kinds) || words.containsAnyOf(V::recordings))
        return false;
    constexpr V::Phrase days[] = {"yesterday", "today", "today s", "ieri", "oggi"};
    const bool isDay = named.isOneOf(days) && named.written().front().isLower(); // else a title
    const bool isOfGenre = named.count() > 1 && isOneOf(named[0], V::genres);    // "pop mix"
    static const Phrasing service("<servizio>", "");                             // "music from …"
    if (isDay || isOfGenre || service.fits(named))
        return false;
    // "By Mina on repeat", on what isn't known, and "the man who wrote it"
    constexpr V::Phrase telling[] = {"on", "su", "nel", "nella", "from", "who"};
    constexpr V::Phrase last[] = {"the", "next", "loudly", "ever"};
    if (named.from(1).containsAnyOf(telling) || named.before(V::closings) ||
        isOneOf(named[named.count() - 1], last))
        return false;
    for (int i = 0; i < named.count(); ++i)
        if (isYear(named[i]))
            return false;
    constexpr V::Phrase places[] = {"in the kitchen", "in the living room", "in the bedroom",
                                    "in the bathroom", "in my room"};
    return isName(words, context) && !named.from(1).holds(places);
}

constexpr Slot table[] = {
    {"music", isKnownMusic, 10, ""},
    {"some music", isSomeMusic, 10, "", false, FreeWords::Kind::music},
    {"work", isWork, 10, "", false, FreeWords::Kind::music},
    {"genre", isIn<V::genres>, 3, "rock|jazz"},
    {"mood", isMood, 3, "relaxing|happy"},
    {"playlist", isPlaylist, 4, "party|workout", false, FreeWords::Kind::thing},
    {"name", isName, 8, "", false, FreeWords::Kind::music},
    {"artist", isArtist, 8, "", false, FreeWords::Kind::music},
    {"title", isName, 5, "", false, FreeWords::Kind::music},
};

} // namespace

const std::span<const Slot> musicSlots = table;

} // namespace vebo::sentences
