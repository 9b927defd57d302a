#include "assistant/turns/left_out.h"

#include "assistant/turns/sentence_fate.h"
#include "language/duration_words.h"
#include "language/time_reader.h"
#include "language/words_of_text.h"

namespace vebo {

/// Half past six in the evening is 6:30, too. Lengths are below 0.
static QSet<int> timesIn(const QString &text) {
    constexpr int halfDay = 12 * 3600;
    const Request read(text);
    QSet<int> times;
    for (const SpokenTime &one : TimeReader(read.words()).all())
        if (one.time)
            times += QTime(0, 0).secsTo(*one.time) % halfDay;
        else if (one.seconds)
            times += -*one.seconds;
    return times;
}

/// "And the eggs need ten", after a timer for the tea
static bool isUntold(const Clause &part, const QString &told) {
    const WordsOfText known(told);
    const QSet<int> times = timesIn(part.text);
    return !times.intersects(timesIn(told)) &&
           std::ranges::none_of(part.words,
                                [&](const QString &word) {
                                    return word.size() > 2 && !isSmall(word) && known.contain(word);
                                }) &&
           (!times.isEmpty() || std::ranges::any_of(part.telling(), [](const QString &word) {
               return tellsMore(word, {});
           }));
}

/// "The sauce twenty", after "the pasta eight minutes"
static bool namesNumber(const Clause &part) {
    return std::ranges::any_of(part.words, [](const QString &word) {
        return DurationWords::number(word).value_or(0) > 1; // "un" and "one" count nothing
    });
}

bool mayLeaveOut(const QString &said, const QString &told) {
    constexpr V::Phrase several[] = {"all my",   "all of",   "all the",  "all those", "both",
                                     "entrambe", "entrambi", "tutte le", "tutti gli", "tutti i"};
    QList<Clause> wishes = Clause::of(said);
    wishes.removeIf([](const Clause &part) {
        return DeedWish::of(part) == DeedWish::talk && !namesNumber(part);
    });
    const auto untold =
        std::ranges::count_if(wishes, [&](const Clause &part) { return isUntold(part, told); });
    const bool isNoneTold = untold == wishes.size(); // "kill the sound", and the volume is 0
    return untold > isNoneTold || Request(said).words().holds(several) ||
           tellsFurtherNumber(said, told);
}

} // namespace vebo
