#include "language/sentences/slots.h"

#include "language/clause.h"
#include "language/duration_words.h"
#include "language/music_mix.h"
#include "language/sentences/names.h"
#include "language/sentences/phrasing.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/files.h"
#include "language/vocabulary/music.h"
#include "language/vocabulary/wake_names.h"

namespace vebo::sentences {

namespace {

bool isKnownMusic(const Words &words, const ParseContext &context) {
    if (!context.isMusic)
        return false;
    if (context.isMusic(words.normalized()))
        return true;
    constexpr auto beforeArtists = V::joined(V::belonging, {"by", "from"});
    for (int i = 1; i + 1 < words.count(); ++i)
        if (isOneOf(words[i], beforeArtists) && context.isMusic(words.first(i).normalized()) &&
            context.isMusic(words.from(i + 1).normalized()))
            return true;
    return false;
}

/// Of a song or an artist, and no description: "the one that I heard", "my old songs".
bool isName(const Words &words, const ParseContext & /*context*/) {
    constexpr V::Phrase others[] = {
        "album",   "song",    "songs",   "music",  "playlist", "podcast", "audiobook",
        "version", "canzone", "canzoni", "musica", "brano",    "brani",   "versione",
        "guy",     "next",    "dopo",    "again",  "in",       "on",      "su",
        "nel",     "nella",   "from",    "anni",   "mix"};
    return !words.containsAnyOf(others) && !beginsWithDigit(words[words.count() - 1]) &&
           !words.containsAnyOf(V::recordings) && !words.containsAnyOf(V::possessives) &&
           !words.containsAnyOf(V::relatives);
}

bool isTitled(const Words &words) {
    return isTitle(words) || // "La donna cannone", and not "I heard yesterday"
           (words.isCapitalized() && words[0] != "i" && isOneOf(words[0], V::definiteArticles));
}

/// Where only the verb tells that it is music, and other things are played as well: "chess with
/// me", "the guitar", "ninety nine fm", "something from the eighties", "outside".
bool isPiece(const Words &words, const ParseContext &context) {
    if (words.holds(V::games) || words.containsAnyOf(V::recordings) ||
        words.isOneOf(V::wakeNames) || isInstalledProgram(words, context))
        return false;
    if (isTitled(words))
        return true;
    constexpr V::Phrase telling[] = {"of",     "hits", "tracks", "tunes", "sung",
                                     "called", "your", "tua",    "tuo"};
    const Words name = words.skip(V::definiteArticles);
    const auto isOfTime = [&](int i) { // "1990s", "sixties"
        return name[i].ends_with("ties") || DurationWords::number(name.word(i));
    };
    for (int i = 0; i < name.count(); ++i)
        if (isOfTime(i) || isOneOf(name[i], V::prepositions))
            return false;
    return name.count() > 1 && isName(words, context) && !name.containsAnyOf(telling) &&
           !name.isOneOf(V::closings) && !isOneOf(words[0], V::functionWords) &&
           !isOneOf(words[0], V::indefiniteArticles) && !isOneOf(words[0], V::joints);
}

/// The same behind "ascolta" or "metti", which are said of anything
bool isTitledPiece(const Words &words, const ParseContext &context) {
    return isTitled(words) && isPiece(words, context);
}

/// The same behind "fammi sentire", and not "meno solo" or "la tua voce"
bool isHeardPiece(const Words &words, const ParseContext &context) {
    return isTitledPiece(words, context) ||
           (!words.containsAnyOf(V::functionWords) && isPiece(words, context));
}

/// With a sign that it is music: a genre, "songs", "by"
bool isSomeMusic(const Words &words, const ParseContext &context) {
    static const Phrasing music("{genre}|musica {genre}|[la] (musica|canzone) <di> {name}|"
                                "(la canzone|il brano|il pezzo) {piece}",
                                "[some] {genre} [<songs>]|[all] [the] (music|songs|song) "
                                "(by|of) {name}|{name} by {name}|the (song|track) {piece}");
    return music.fits(words, context);
}

/// Behind a verb that is said of nothing but sound: "Vento del Nord di Marta"
bool isWork(const Words &words, const ParseContext &context) {
    static const Phrasing works("{name} <di> {name}", "");
    return works.fits(words, context);
}

bool isMood(const Words &words, const ParseContext & /*context*/) {
    constexpr V::Phrase titled[] = {"the song", "la canzone", "il brano"};
    return !words.prefix(titled) && MusicMix::mood(words) && MusicMix::isVague(words);
}

bool isPlaylist(const Words &words, const ParseContext & /*context*/) {
    constexpr V::Phrase joining[] = {"from", "in",  "on",   "my", "and", "with",
                                     "by",   "un",  "una",  "da", "e",   "con",
                                     "mia",  "per", "last", "a",  "all", "nella"};
    static const Phrasing service("[<di>] <servizio>", "");
    return !service.fits(words) && !words.containsAnyOf(joining) &&
           !words.containsAnyOf(V::favoriteWords) && !meaningOf(words.text(), V::optionNumbers);
}

constexpr Slot table[] = {
    {"music", isKnownMusic, 10, ""},
    {"some music", isSomeMusic, 10, "", false, FreeWords::Kind::music},
    {"work", isWork, 10, "", false, FreeWords::Kind::music},
    {"piece", isPiece, 8, "", false, FreeWords::Kind::music},
    {"titled piece", isTitledPiece, 8, "", false, FreeWords::Kind::music},
    {"heard piece", isHeardPiece, 8, "", false, FreeWords::Kind::music},
    {"genre", isIn<V::genres>, 3, "rock|jazz"},
    {"mood", isMood, 3, "relaxing|happy"},
    {"playlist", isPlaylist, 4, "party|workout", false, FreeWords::Kind::thing},
    {"name", isName, 8, "", false, FreeWords::Kind::music},
    {"title", isName, 5, "", false, FreeWords::Kind::music},
};

} // namespace

const std::span<const Slot> musicSlots = table;

} // namespace vebo::sentences
