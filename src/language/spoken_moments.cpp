/*
 * Finds the times named in a request once, in the constructor, and then scores things against
 * them. Each time keeps the words it was read from, because tell() judges an hour, a length and a
 * part of the day differently. The score is relative: toldOf() keeps the things that reach the
 * highest one, so a lone weak match still wins.
 */
#include "language/spoken_moments.h"

#include "language/day_phrase.h"
#include "language/text_normalizer.h"

namespace vebo {

SpokenMoments::SpokenMoments(const QString &said, const QDateTime &now, const QString &name) {
    const Request request(DayPhrase::withDates(said, now.date()));
    const QStringList others = TextNormalizer::words(name);
    for (const SpokenTime &one : TimeReader(request.words()).all())
        if (!others.contains(
                request.words().from(one.begin).first(one.end - one.begin).normalized()))
            moments_ += {one, When::of(one, now).value_or(When())};
}

int SpokenMoments::tell(const When &thing) const {
    constexpr int aPart = 3 * 3600;
    const QTime evening(17, 0);
    int clearest = 0;
    for (const auto &[said, when] : moments_) {
        const bool isPart = !said.time && !said.seconds; // of a day
        // A part of the day before 17:00 reaches three hours either way, so 9:00 takes things from
        // 6:00 to 12:00. One from 17:00 on takes the whole evening.
        const bool isThen =
            when.time && thing.time && !said.count &&
            (!isPart                ? when.timeNear(*thing.time) == thing.time
             : when.time >= evening ? thing.time >= evening
                                    : std::abs(when.time->secsTo(*thing.time)) <= aPart);
        const bool isOnDay = when.day && when.day == thing.day;
        const bool isWhole = isThen == when.time.has_value() && isOnDay == when.day.has_value();
        // Tomorrow at 8 gives 2 to a thing at that moment, but 1 to one tomorrow at 9.
        if ((isThen || isOnDay) && (isWhole || !said.seconds)) // "move tomorrow's to eight"
            clearest = std::max(clearest, 1 + isWhole);
    }
    return clearest;
}

} // namespace vebo
