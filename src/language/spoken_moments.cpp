#include "language/spoken_moments.h"

#include "language/day_phrase.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/time.h"

namespace vebo {

SpokenMoments::SpokenMoments(const QString &said, const QDateTime &now, const QString &name)
    : onlyDay_(DayPhrase::onlyDay(said, now.date())) {
    const Request request(DayPhrase::withDates(said, now.date()));
    const QStringList others = TextNormalizer::words(name);
    for (const SpokenTime &one : TimeReader(request.words()).all()) {
        const Words words = request.words().from(one.begin).first(one.end - one.begin);
        if (one.seconds.value_or(0) > 0)
            lengths_ += *one.seconds;
        if (one.count)
            counts_ += *one.count;
        for (const QString &day : one.days)
            mayBeNextWeek_ |= meaningOf(QStringView(day), V::weekdays) != nullptr;
        if (others.contains(words.normalized()))
            continue;
        if (const auto when = When::of(one, now); when && !one.count)
            moments_ += {one, *when};
    }
}

int SpokenMoments::tell(const When &thing) const {
    constexpr int aPart = 3 * 3600;
    const QTime evening(17, 0);
    int clearest = 0;
    for (const auto &[said, when] : moments_) {
        const bool isPart = !said.time && !said.seconds; // of a day
        const bool isThen =
            when.time && thing.time &&
            (!isPart                ? when.timeNear(*thing.time) == thing.time
             : when.time >= evening ? thing.time >= evening
                                    : std::abs(when.time->secsTo(*thing.time)) <= aPart);
        const bool isOnDay = when.day && when.day == thing.day;
        if (isThen == when.time.has_value() && isOnDay == when.day.has_value())
            clearest = 2;
        else if ((isThen || isOnDay) && !said.seconds) // "move tomorrow's to eight"
            clearest = std::max(clearest, 1);
    }
    return clearest;
}

bool SpokenMoments::contradict(const When &when) const {
    const qint64 apart = onlyDay_ && when.day ? onlyDay_->daysTo(*when.day) : 0;
    if (mayBeNextWeek_ ? apart % 7 != 0 : apart != 0)
        return true;
    const auto isNear = [&](QTime said) { // on the clock, which shows 5 twice a day
        constexpr int halfDay = 12 * 3600, near = 1800;
        const int seconds = std::abs(said.secsTo(*when.time)) % halfDay;
        return std::min(seconds, halfDay - seconds) <= near;
    };
    const auto saysHour = [](const Moment &one) { return one.said.time.has_value(); };
    return when.time && lengths_.isEmpty() && std::ranges::any_of(moments_, saysHour) &&
           std::ranges::none_of(
               moments_,
               [&](const Moment &one) { return saysHour(one) && isNear(*one.said.time); }) &&
           std::ranges::none_of(counts_, [&](int count) { return isNear(QTime(count % 24, 0)); });
}

bool SpokenMoments::contradict(int seconds) const {
    const auto isMeant = [&](int length) { // "an hour, ten minutes before that"
        return length == seconds || lengths_.contains(length - seconds);
    };
    const auto isCounted = [&](int count) { // "in 15", "ten'll do"
        return seconds == count || seconds == 60 * count || seconds == 3600 * count;
    };
    return !lengths_.isEmpty() && std::ranges::none_of(lengths_, isMeant) &&
           std::ranges::none_of(counts_, isCounted);
}

} // namespace vebo
