/*
 * Reads a request such as "push it back an hour" as a TimeShift, and turns that into signed
 * seconds. TimeShift::of() goes through the wish once and sorts its words into amount, direction,
 * rest, filler and unknown; only then does it judge the whole, and it returns nothing when the
 * words don't add up to a shift. An amount without a unit is kept as a count, because its unit
 * depends on the length of what is changed, which by() is given later.
 */
#include "language/time_shift.h"

#include <algorithm>

#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/own_words.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/guide.h"
#include "language/which.h"

namespace vebo {

namespace {

using Of = TimeShift::Of;

// Words, or with a hyphen their beginnings: "posticip-ala"
constexpr V::Phrase puttingOff[] = {"delay",   "postpone", "posticip-", "pospon-",
                                    "rimand-", "rinvi-",   "ritard-",   "slitt-"};
constexpr V::Phrase moving[] = {"by", "move", "push", "spost-"};
constexpr V::Phrase later[] = {"avanti", "back", "dopo", "later", "tardi"};
constexpr V::Phrase earlier[] = {"anticip-", "earlier", "forward", "indietro", "prima", "sooner"};
constexpr V::Phrase longer[] = {"allung-", "extend", "lengthen", "longer", "lungo", "prolung-"};
constexpr V::Phrase shorter[] = {"accorci-", "breve",   "corto",  "reduce",
                                 "riduc-",   "shorten", "shorter"};
constexpr V::Phrase snoozing[] = {"snooze"};
constexpr V::Phrase more[] = {"add",   "again", "aggiung-", "altr-", "ancora", "another",
                              "extra", "more",  "nuovo",    "piu",   "plus"};
constexpr V::Phrase less[] = {"fewer", "less", "leva", "meno", "off", "togli"};

// A sign of 0 leaves the way open: a later word about the moment may still settle it, and
// otherwise of() takes it as +1.
struct Direction {
    V::Phrases words;
    int sign;
    Of of;
    bool putsOff = false; ///< also without a time: "snooze"
};
constexpr Direction directions[] = {
    {puttingOff, 1, Of::moment, true},
    {moving, 0, Of::moment}, // later, unless more is said
    {later, 1, Of::moment},
    {earlier, -1, Of::moment},
    {longer, 1, Of::length},
    {shorter, -1, Of::length},
    {snoozing, 1, Of::any, true},
    {more, 1, Of::any},
    {less, -1, Of::any},
};

// The first row with a fitting word wins; null means that the word tells no direction. A known
// word with a hyphen is compared as a beginning, so "ritardala" fits "ritard-", while the others
// must be equal.
const Direction *directionOf(std::string_view word) {
    const auto is = [word](V::Phrase known) {
        return known.ends_with('-') ? word.starts_with(known.substr(0, known.size() - 1))
                                    : word == known;
    };
    const auto *const told = std::ranges::find_if(directions, [&](const Direction &direction) {
        return std::ranges::any_of(direction.words, is);
    });
    return told == std::end(directions) ? nullptr : told;
}

} // namespace

std::optional<TimeShift> TimeShift::of(const QString &said) {
    constexpr V::Phrase resting[] = {
        "avvisami", "dammi",  "dammene",   "dormire", "lasciami", "ricordamelo", "risvegliami",
        "servono",  "solo",   "svegliami", "voglio",  "vorrei",   "give",        "let",
        "only",     "remind", "rest",      "ring",    "sleep",    "wake"};
    constexpr auto besides = V::joined(
        V::screenVerbs, V::kindsOfThings,
        {"cut", "dura", "durare", "knock", "last", "mettila", "mettilo", "needs", "pull", "shift"});
    constexpr V::Phrase noticing[] = {"avvisami", "promemoria", "ricordamelo", "risvegliami",
                                      "sveglia",  "svegliami",  "alarm",       "remind",
                                      "reminder", "ring",       "timer",       "wake"};
    constexpr V::Phrase oneMore[] = {"a timer", "an alarm", "un timer", "una sveglia"};
    constexpr V::Phrase ofClock[] = {"alle", "at", "ore", "to", "verso"};
    const Request request(said);
    const Words words = request.wish();
    if (words.holds(oneMore) || ordinalIn(said) || OwnWords(said).onlyAsk())
        return std::nullopt;

    std::optional<Direction> direction;
    QStringList amount;
    bool saysMore = false, rests = false;
    for (int i = 0; i < words.count(); ++i) {
        using namespace DurationWords;
        const QStringView word = words.word(i);
        const Direction *const told = directionOf(words[i]);
        // The "d" is left over from "un quarto d'ora". An "and" counts only once an amount has
        // begun, so that it joins two parts and never opens one.
        if (isDurationWord(word) || isHalf(word) || isQuarter(word) || word == u"d" ||
            (isAnd(word) && !amount.isEmpty())) {
            const bool isAnother = // "one more 15 minutes after"
                i > 1 && words[i - 1] == "more" && words[i - 2] == "one" && number(word);
            // Behind "at" or "alle" stands an hour of the clock and no amount: "move it to 5" is
            // not a shift by 5.
            if (isAnother || (i > 0 && isOneOf(words[i - 1], ofClock)))
                return std::nullopt;
            amount += word.toString();
        } else if (word == u"no" && !amount.isEmpty()) { // "add 3 min.. no 2"
            return std::nullopt;
        } else if (told) {
            // The first direction stands unless it is vague. "Move it 10 minutes earlier" begins
            // with sign 0 and ends with -1, and "more" gives way to any direction after it, but
            // "extend it by 10 minutes" stays with the length.
            if (!direction || direction->of == Of::any ||
                (direction->sign == 0 && told->of == Of::moment))
                direction = *told;
        } else if (isOneOf(word, resting)) {
            rests = true;
        } else if (!isOneOf(word, besides) && !isOneOf(word, V::functionWords) &&
                   !isOneOf(word, V::definiteArticles)) {
            if (i > 0 && isOneOf(words[i - 1], V::definiteArticles)) // "the meeting"
                return std::nullopt;
            saysMore = true;
        }
    }
    while (!amount.isEmpty() && DurationWords::isAnd(amount.last()))
        amount.removeLast();
    // Without an amount only a direction that puts off is enough, and just when no unknown word is
    // there. It then stands for 5 * 60 = 300 seconds.
    if (amount.isEmpty())
        return direction && direction->putsOff && !saysMore
                   ? std::optional(TimeShift{.seconds = 5 * 60, .isForRinging = true})
                   : std::nullopt;
    const QString length = amount.join(' ');
    TimeShift shift{.seconds = DurationParser::seconds(length),
                    .isOfNotice = words.containsAnyOf(noticing)};
    // A bare number is no duration, so it is read again as seconds to get its value: "20" gives a
    // count of 20.
    if (!shift.seconds)
        shift.count = DurationParser::seconds(length + " seconds").value_or(0);
    // An article alone is no number, except "uno", which can be one: "ancora uno".
    const bool isCount = shift.count > 0 && (length == "uno" || !DurationWords::isArticle(length));
    // Unknown words are tolerated only beside both a direction and a real duration, as a mere
    // count could then be of anything. Without a direction, one of the resting words has to be
    // there.
    if ((!shift.seconds && !isCount) || (saysMore && !(direction && shift.seconds)) ||
        (!direction && !rests))
        return std::nullopt;
    shift.isForRinging = saysMore || !direction;
    if (direction) {
        shift.what = direction->of;
        shift.sign = direction->sign < 0 ? -1 : 1;
    }
    return shift;
}

std::chrono::seconds TimeShift::by(std::optional<std::chrono::seconds> length) const {
    using namespace std::chrono_literals;
    const std::chrono::seconds before = length.value_or(1min);
    // For something of 2 hours a count of 2 means hours, as 2h <= 2h, but 3 means minutes. For 90
    // seconds, no whole number of minutes, it means seconds. Without a length the assumed minute
    // leads to minutes.
    const bool areHours = before % 1h == 0s && count * 1h <= before;
    const std::chrono::seconds unit = before % 1min != 0s ? 1s : areHours ? 1h : 1min;
    return sign * (seconds ? std::chrono::seconds(*seconds) : count * unit);
}

} // namespace vebo
