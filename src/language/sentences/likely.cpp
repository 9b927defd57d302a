/*
 * Handles loosely worded requests, where {text} takes whatever follows a verb such as "play" or
 * "open". Some handlers accept any words, while play, find and remind look at them first and
 * return an empty Match when they point to something else. play and find share isOwnThing for that
 * check.
 */
#include "language/clause.h"
#include "language/free_words.h"
#include "language/sentences/names.h"
#include "language/sentences/places.h"
#include "language/sentences/sentence.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/music.h"

namespace vebo::sentences {

/// Named as the desktop's programs are looked for.
template <typename Case>
static Match program(const Found &found) {
    // The text is passed on normalized, while the other handlers here keep name() for what they
    // store.
    return Case{found["text"].normalized()};
}

/// A timer, a note or the volume is no music, nor is it a file or a program.
static bool isOwnThing(const Words &words) {
    constexpr V::Phrase others[] = {"appunti",    "luminosita", "note",       "pausa",
                                    "promemoria", "volume",     "brightness", "notes",
                                    "reminders",  "timers",     "alarms"};
    // One such word anywhere is enough, so "my notes from school" counts as well.
    return words.containsAnyOf(V::kindsOfThings) || words.containsAnyOf(others);
}

static Match play(const Found &found) {
    const Words text = found["text"];
    // Games and recordings are turned down before isOwnThing is asked, and only for play: find
    // still accepts them.
    const bool isOther = text.holds(V::games) || text.containsAnyOf(V::recordings);
    return isOther || isOwnThing(text)
               ? Match()
               : intent::PlayMusic{.what = text.name(), .isOnlyOwned = true};
}

static Match find(const Found &found) {
    return isOwnThing(found["text"]) ? Match() : ownFilesNamed(found["text"]);
}

/// What names an hour or an occasion would be wanted then, and not just sometime.
static Match remind(const Found &found) {
    const Words task = found["text"];
    // Any one of the three signs is enough to decline, as the reminder made below carries only a
    // task and no time.
    const bool isTimed =
        FreeWords::nameMoment(task) || FreeWords::nameOccasion(task) || namesTime(task);
    return isTimed ? Match() : intent::AddReminder{task.name()};
}

static constexpr Sentence table[] = {
    {"<suona> musica <su un servizio>|<suona> [un po di|della] musica per {text}",
     "<play> [some] music <on a service>|<play> [some] <songs> for {text}",
     [](const Found &) -> Match { return intent::PlayMix{}; }},
    {"(metti|mettimi|metti su|suona|riproduci|ascolta|fammi (sentire|ascoltare)) {text}",
     "(play [me]|put on|listen to) {text}", play},
    {"(apri|aprimi|avvia|lancia) [<il>] {text}", "(open|launch|start|bring up) [<the>] {text}",
     program<intent::OpenApp>},
    {"(passa a|vai a|torna a|mostra|mostrami) [<il>] {text}",
     "(switch to|go to|go back to|show [me]) [<the>] {text}", program<intent::SwitchToApp>},
    {"(ricordami|ricordarmi) di {text}", "<remind me> (to|about) {text}", remind},
    {"(annota|annotati|appunta|appuntati|segna|segnati) {text}", "(note|write|jot) down {text}",
     [](const Found &found) -> Match { return intent::Note{found["text"].name()}; }},
    {"(trova|trovami|cerca|dov e|dove sono) {text}",
     "(find [me]|where is|where are|where s) {text}", find},
    {"[la] mia citta e {city}|(vivo|abito|mi sono (trasferito|trasferita)) (a|ad) {city}",
     "my [home] (city|town) is {city}|i ([have|ve] [just] moved to) {city}", homeCity},
    {"(che tempo (fa|fara)|<il meteo>) (a|ad|in) {city} {text}",
     "[what s|what is|how s|what will] <the weather> [be] [like] (in|at|for) {city} {text}",
     [](const Found &found) -> Match {
         // The words after the city are matched but not used, so the intent names the city and
         // leaves its second value empty.
         return intent::Weather{cityNamed(found["city"]), std::nullopt};
     }},
};

// A const at namespace scope is private to its file unless declared extern beforehand, so an
// included header has to declare it for others to use.
const Sentences likely = table;

} // namespace vebo::sentences
