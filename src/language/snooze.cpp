/*
 * Reads how long an alarm is to be put off, and accepts a sentence only if every word of it is
 * understood. One pass over the words picks up a single length and rejects unknown words;
 * afterwards the kinds of words that occurred decide whether it was a wish for quiet at all.
 */
#include "language/snooze.h"

#include "language/time_reader.h"
#include "language/vocabulary/answers.h"
#include "language/vocabulary/everyday.h"
#include "language/words_of_text.h"

namespace vebo {

using namespace std::chrono_literals;

std::optional<std::chrono::seconds> snoozeIn(const QString &words) {
    constexpr V::Phrase puttingOff[] = {"posponi",   "posponila",   "posponilo",   "posporre",
                                        "posticipa", "posticipala", "posticipalo", "posticipare",
                                        "rimanda",   "rimandala",   "rimandalo",   "rimandare",
                                        "rinvia",    "rinviala",    "rinvialo",    "rinviare",
                                        "ritarda",   "delay",       "postpone",    "snooze"};
    constexpr V::Phrase more[] = {"altra", "altre", "altri",   "altro", "ancora", "nuovo",
                                  "piu",   "again", "another", "extra", "longer", "more"};
    constexpr V::Phrase resting[] = {"dormire", "dormo", "letto", "riposare", "svegliami",
                                     "bed",     "lie",   "rest",  "sleep",    "wake"};
    // These words are let through but prove nothing: they count neither as putting off, nor as
    // more, nor as rest.
    constexpr auto around = V::joined(V::functionWords, V::definiteArticles, V::indefiniteArticles,
                                      V::possessives, V::kindsOfThings,
                                      {"bit", "dammi", "little", "lasciami", "poco", "pochino",
                                       "ring", "stare", "suona", "voglio", "vorrei"});
    const Request request(words);
    const Words said = request.wish();
    if (WordsOfText(words).onlyAsk() || said.containsAnyOf(V::negations))
        return std::nullopt;
    std::optional<std::chrono::seconds> length;
    for (int i = 0; i < said.count();) {
        const QStringView word = said.word(i);
        // An article is not taken for a bare number of minutes.
        const auto count =
            DurationWords::isArticle(word) ? std::nullopt : DurationWords::number(word);
        // A length with its unit goes before a bare number, and `end` skips all its words. "ten
        // more" has no unit and becomes 10 * 60 = 600 seconds. A second length or number makes the
        // sentence unclear, and nothing is returned.
        const auto told = TimeReader(said).lengthAt(i);
        if (told && !length)
            length = std::chrono::seconds(*told->seconds);
        else if (count && !length) // "ten more"
            length = std::chrono::seconds(int(*count) * 60);
        else if (told || count ||
                 !(isOneOf(word, around) || isOneOf(word, puttingOff) || isOneOf(word, more) ||
                   isOneOf(word, resting)))
            return std::nullopt;
        i = told ? told->end : i + 1;
    }
    const bool isPutOff = said.containsAnyOf(puttingOff), isMore = said.containsAnyOf(more),
               isToRest = said.containsAnyOf(resting);
    // A mere "ten minutes" is not enough: some word has to tell of putting off, of more or of
    // rest. A length of zero is refused.
    if (length)
        return *length > 0s && (isPutOff || isMore || isToRest) ? length : std::nullopt;
    // Without a length, "snooze" suffices for five minutes, while "more" and "sleep" are needed
    // together.
    return isPutOff || (isMore && isToRest) ? std::optional(5min) : std::nullopt;
}

} // namespace vebo
