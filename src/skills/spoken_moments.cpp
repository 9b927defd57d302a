/*
 * Finds the moments in a request and scores things against them. The constructor tries runs of up
 * to six words as a time, unless the whole text is one. tell() then gives the word count of the
 * longest moment that fits a thing, so "tomorrow at four" outweighs a bare "tomorrow".
 */
#include "skills/spoken_moments.h"

#include "language/duration_parser.h"
#include "language/duration_words.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/everyday.h"

namespace vebo {

/// "4" may be a number of anything, but not in "the 4 one" or "quella delle 4".
static bool isHour(const QStringList &words, qsizetype place) {
    const auto is = [&](qsizetype other, V::Phrases known) {
        return isOneOf(QStringView(words.value(other)), known);
    };
    return is(place - 1, V::definiteArticles) || is(place - 1, V::prepositions) ||
           is(place - 1, V::timeMarkers) || is(place + 1, V::kindsOfThings);
}

SpokenMoments::SpokenMoments(const QString &said, const QDateTime &now, const QString &name) {
    constexpr qsizetype longest = 6;             // "tomorrow at half past four"
    if (const auto when = When::of(said, now)) { // as a brain writes it
        // A text that is a moment as a whole gets the highest score there is, and no run inside it
        // is tried.
        moments_ += {*when, false, longest};
        return;
    }
    const QStringList words = TextNormalizer::words(said), others = TextNormalizer::words(name);
    for (qsizetype first = 0; first < words.size(); ++first)
        for (qsizetype count = 1; count <= std::min(longest, words.size() - first); ++count) {
            const QString &word = words[first];
            const QString text = words.mid(first, count).join(' ');
            const bool isNumber = DurationWords::number(word).has_value();
            // A run that starts with a word of the name is skipped whatever follows, and a number
            // alone counts only beside a word that makes it an hour.
            if (others.contains(word) || (count == 1 && isNumber && !isHour(words, first)))
                continue;
            if (const int *const hour = count == 1 ? meaningOf(word, V::hoursOfParts) : nullptr)
                moments_ += {When{{}, QTime(*hour, 0)}, true, 1};
            else if (const auto when = When::of(text, now))
                moments_ += {*when, when->time && !DurationParser::clockTime(text), int(count)};
        }
}

int SpokenMoments::tell(const When &thing) const {
    constexpr int aPart = 3 * 3600;
    const QTime evening(17, 0);
    int clearest = 0;
    for (const auto &[when, isPart, words] : moments_) {
        // A moment without a time fits at any hour. A part of the day from 17:00 on takes in the
        // rest of the evening, an earlier one three hours to each side: 9:00 fits 6:00 to 12:00.
        const bool isThen =
            !when.time || (thing.time && (!isPart ? when.timeNear(*thing.time) == thing.time
                                          : when.time >= evening
                                              ? thing.time >= evening
                                              : std::abs(when.time->secsTo(*thing.time)) <= aPart));
        if (isThen && (!when.day || when.day == thing.day))
            clearest = std::max(clearest, words);
    }
    return clearest;
}

} // namespace vebo
