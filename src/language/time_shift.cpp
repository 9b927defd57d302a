#include "language/time_shift.h"

#include <algorithm>

#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/own_words.h"
#include "language/vocabulary/everyday.h"
#include "language/vocabulary/time.h"
#include "language/which.h"

namespace vebo {

namespace {

using Of = TimeShift::Of;

struct Direction {
    std::string_view word; ///< or its beginning, with a hyphen: "posticip-ala"
    int sign;
    Of of;
    bool putsOff = false; ///< also without a time: "snooze"
};

constexpr Direction directions[] = {
    {"later", 1, Of::moment},
    {"back", 1, Of::moment},
    {"delay", 1, Of::moment, true},
    {"postpone", 1, Of::moment, true},
    {"push", 1, Of::moment},
    {"dopo", 1, Of::moment},
    {"tardi", 1, Of::moment},
    {"avanti", 1, Of::moment},
    {"posticip-", 1, Of::moment, true},
    {"rimand-", 1, Of::moment, true},
    {"rinvi-", 1, Of::moment, true},
    {"ritard-", 1, Of::moment, true},
    {"earlier", -1, Of::moment},
    {"sooner", -1, Of::moment},
    {"forward", -1, Of::moment},
    {"prima", -1, Of::moment},
    {"indietro", -1, Of::moment},
    {"anticip-", -1, Of::moment},
    {"longer", 1, Of::length},
    {"extend", 1, Of::length},
    {"lengthen", 1, Of::length},
    {"allung-", 1, Of::length},
    {"prolung-", 1, Of::length},
    {"lungo", 1, Of::length},
    {"shorter", -1, Of::length},
    {"shorten", -1, Of::length},
    {"accorci-", -1, Of::length},
    {"corto", -1, Of::length},
    {"breve", -1, Of::length},
    {"more", 1, Of::any},
    {"another", 1, Of::any},
    {"extra", 1, Of::any},
    {"again", 1, Of::any},
    {"add", 1, Of::any},
    {"by", 1, Of::moment},
    {"snooze", 1, Of::any, true},
    {"pospon-", 1, Of::moment, true},
    {"altr-", 1, Of::any},
    {"ancora", 1, Of::any},
    {"nuovo", 1, Of::any},
    {"aggiung-", 1, Of::any},
    {"piu", 1, Of::any},
    {"spost-", 1, Of::moment},
    {"less", -1, Of::any},
    {"fewer", -1, Of::any},
    {"off", -1, Of::any},
    {"reduce", -1, Of::length},
    {"meno", -1, Of::any},
    {"togli", -1, Of::any},
    {"leva", -1, Of::any},
    {"riduc-", -1, Of::length},
};

} // namespace

std::optional<TimeShift> TimeShift::of(const QString &said) {
    constexpr V::Phrase resting[] = {
        "avvisami", "dammi",  "dammene",   "dormire", "lasciami", "ricordamelo", "risvegliami",
        "servono",  "solo",   "svegliami", "voglio",  "vorrei",   "give",        "let",
        "only",     "remind", "rest",      "ring",    "sleep",    "wake"};
    constexpr V::Phrase besides[] = {"bring",   "cambia", "cut",   "dura",    "durare",  "falla",
                                     "fallo",   "it",     "knock", "last",    "make",    "mettila",
                                     "mettilo", "move",   "needs", "pull",    "put",     "shift",
                                     "take",    "that",   "alarm", "allarme", "sveglia", "timer"};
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
        const auto told = std::ranges::find_if(directions, [&](const Direction &one) {
            return one.word.ends_with('-')
                       ? words[i].starts_with(one.word.substr(0, one.word.size() - 1))
                       : words[i] == one.word;
        });
        if (isDurationWord(word) || isHalf(word) || isQuarter(word) || word == u"d" ||
            word == u"mezz" || (isAnd(word) && !amount.isEmpty())) {
            if (i > 0 && isOneOf(words[i - 1], ofClock))
                return std::nullopt;
            amount += word.toString();
        } else if (told != std::end(directions)) {
            if (!direction || direction->of == Of::any)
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
    if (amount.isEmpty())
        return direction && direction->putsOff && !saysMore
                   ? std::optional(TimeShift{.seconds = 5 * 60, .isForRinging = true})
                   : std::nullopt;
    const QString length = amount.join(' ');
    TimeShift shift{.seconds = DurationParser::seconds(length)};
    if (!shift.seconds)
        shift.count = DurationParser::seconds(length + " seconds").value_or(0);
    const bool isCount = shift.count > 0 && (length == "uno" || !DurationWords::isArticle(length));
    if ((!shift.seconds && !isCount) || (saysMore && !(direction && shift.seconds)) ||
        (!direction && !rests))
        return std::nullopt;
    shift.isForRinging = saysMore || !direction;
    if (direction) {
        shift.what = direction->of;
        shift.sign = direction->sign;
    }
    return shift;
}

std::chrono::seconds TimeShift::by(std::optional<std::chrono::seconds> length) const {
    using namespace std::chrono_literals;
    const std::chrono::seconds before = length.value_or(1min);
    const bool areHours = before % 1h == 0s && count * 1h <= before;
    const std::chrono::seconds unit = before % 1min != 0s ? 1s : areHours ? 1h : 1min;
    return sign * (seconds ? std::chrono::seconds(*seconds) : count * unit);
}

} // namespace vebo
