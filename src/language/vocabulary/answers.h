#pragma once

#include "language/vocabulary/small_words.h"

/// How people answer what an agent or the screen guide asks, beyond a plain yes or no.
namespace vebo::V {

inline constexpr Phrase always[] = {
    "sempre", "consenti sempre", "ogni volta", "d ora in poi", "non chiedere piu", "non chiedermelo piu",
    "always", "always allow", "always approve", "every time", "from now on", "don t ask again",
};

/// What may follow a yes without making it something else, besides more yeses and courtesy.
inline constexpr Phrase afterYes[] = {
    "tu", "pure", "avanti", "dai", "bene", "perfetto", "d accordo", "approvo", "per me",
    "ma", "per questa volta", "solo per questa volta", "solo questa volta", "puoi farlo",
    "tranquillo", "esegui", "eseguilo", "lancialo", "puo farlo", "lo puo fare", "comunque", "lo stesso",
    "it", "that", "this", "just", "go", "go on", "fine", "good", "great", "of course", "proceed", "by me",
    "with me", "for me", "to me", "then", "do it", "do that", "it can", "it may", "run it", "run that",
    "let it run", "but", "only", "once", "for now", "time", "too", "after all", "anyway",
};

inline constexpr Phrase skipQuestion[] = {
    "salta", "nessuna", "nessuna delle due",
    "skip", "none",
};

/// The answer is still to come.
inline constexpr Phrase holdOn[] = {
    "aspetta", "aspetta un attimo", "un attimo", "un momento", "un secondo", "fammi pensare",
    "wait", "wait a moment", "wait a second", "hold on", "one moment", "one second", "just a second",
    "a moment", "let me think",
};

/// The ticked options are the answer.
inline constexpr Phrase doneChoosing[] = {
    "fatto", "ok fatto", "invia", "basta", "tutto qui",
    "done", "send", "that s it", "that is it",
};

inline constexpr Phrase allOptions[] = {"tutte", "tutte quante", "all", "all of them"};

inline constexpr int lastOption = -1;
inline constexpr Meaning<int> optionNumbers[] = {
    {"uno", 1}, {"una", 1}, {"prima", 1}, {"primo", 1}, {"first", 1}, {"one", 1},
    {"due", 2}, {"seconda", 2}, {"secondo", 2}, {"second", 2}, {"two", 2},
    {"tre", 3}, {"terza", 3}, {"terzo", 3}, {"third", 3}, {"three", 3},
    {"quattro", 4}, {"quarta", 4}, {"quarto", 4}, {"fourth", 4}, {"four", 4},
    {"cinque", 5}, {"quinta", 5}, {"quinto", 5}, {"fifth", 5}, {"five", 5},
    {"ultima", lastOption}, {"ultimo", lastOption}, {"last", lastOption},
};

/// Where they stand, "two" may be an amount, and "the last one" one of the things.
inline constexpr Phrase amountWords[] = {
    "quanto", "quanta", "quanti", "quante", "numero", "tutti", "tutte", "nessuno", "nessuna",
    "many", "much", "long", "often", "number", "all", "none",
};

/// With any other word beside it, courtesy aside, a number chooses no option.
inline constexpr auto aroundOptionNumbers = joined(definiteArticles, indefiniteArticles, {
    "e", "ed", "allora", "opzione", "opzioni", "numero",
    "direi", "prendi", "prendo", "prenderei", "scegli", "scelgo", "sceglierei", "preferisco",
    "preferirei", "facciamo", "usa", "meglio", "per me", "vai con", "che ne dici di", "che ne pensi di",
    "and", "then", "option", "options", "number",
    "i d say", "i d take", "i d go", "i ll take", "i prefer", "i d prefer", "i choose", "let s take",
    "let s go", "let s use", "take", "pick", "choose", "use", "go", "with", "for", "how about",
    "what about",
});

/// An option that is named after one of these words is not wanted. "t" is the end of "don't".
inline constexpr Phrase negations[] = {
    "no", "non", "mai", "senza", "tranne", "ne", "nessun", "nessuna", "nessuno", "niente", "nulla",
    "not", "t", "never", "without", "except", "neither", "nobody", "nor", "nothing", "cannot", "cant", "dont",
    "wont",
};

} // namespace vebo::V
