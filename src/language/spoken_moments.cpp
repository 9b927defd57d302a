#include "language/spoken_moments.h"

#include <functional>

#include <QRegularExpression>

#include "language/day_phrase.h"
#include "language/text_normalizer.h"
#include "language/vocabulary/time.h"

namespace vebo {

/// How far the clock, which shows each hour twice a day, is from one to the other.
static int secondsApart(QTime one, QTime other) {
    constexpr int halfDay = 12 * 3600;
    const int seconds = std::abs(one.secsTo(other)) % halfDay;
    return std::min(seconds, halfDay - seconds);
}

SpokenMoments::SpokenMoments(const QString &said, const QDateTime &now, const QString &name)
    : now_(now)
    , onlyDay_(DayPhrase::onlyDay(said, now.date())) {
    static const QRegularExpression field( // of a call: "due" is an Italian two, an end no day
        R"("(?:end|until)\w*": *"\d{4}-\d\d-\d\d|"\w+":)");
    const QString read = QString(said).replace(field, " ");
    const Request request(DayPhrase::withDates(read, now.date()));
    const QStringList others = TextNormalizer::words(name);
    QStringList ofDates = TextNormalizer::words(read);
    ofDates.removeIf([kept = TextNormalizer::words(request.text())](const QString &word) {
        return kept.contains(word);
    });
    for (const SpokenTime &one : TimeReader(request.words()).all()) {
        QStringList words;
        for (int place = one.begin; place < one.end; ++place) {
            const QStringView word = request.words().word(place);
            words += DayPhrase::dateOf(word) ? ofDates : QStringList(word.toString());
        }
        if (!others.contains(words.join(' ')))
            moments_ += {one, When::of(one, now).value_or(When()), words};
    }
}

int SpokenMoments::tell(const When &thing) const {
    constexpr int aPart = 3 * 3600;
    const QTime evening(17, 0);
    int clearest = 0;
    for (const auto &[said, when, words] : moments_) {
        const bool isPart = !said.time && !said.seconds; // of a day
        const bool isThen =
            when.time && thing.time && !said.count &&
            (!isPart                ? when.timeNear(*thing.time) == thing.time
             : when.time >= evening ? thing.time >= evening
                                    : std::abs(when.time->secsTo(*thing.time)) <= aPart);
        const bool isOnDay = when.day && when.day == thing.day;
        const bool isWhole = isThen == when.time.has_value() && isOnDay == when.day.has_value();
        if ((isThen || isOnDay) && (isWhole || !said.seconds)) // "move tomorrow's to eight"
            clearest = std::max(clearest, 1 + isWhole);
    }
    return clearest;
}

bool SpokenMoments::tellHour(QTime time) const {
    constexpr int near = 45 * 60; // "leave in time for the 8:15 train"
    return std::ranges::any_of(moments_, [&](const Moment &one) {
        const QTime own =
            one.said.count ? QTime(*one.said.count, 0) : one.when.time.value_or(QTime());
        return own.isValid() && time.isValid() && secondsApart(own, time) <= near;
    });
}

bool SpokenMoments::tellLength(int seconds) const {
    QList<QTime> times{now_.time()};
    for (const Moment &one : moments_)
        if (one.when.time)
            times += *one.when.time;
    const auto isBetween = [&](QTime time) { return times.contains(time.addSecs(seconds)); };
    return std::ranges::any_of(times, isBetween) ||
           std::ranges::any_of(moments_, [&](const Moment &one) {
               const int count = one.said.count.value_or(0), length = one.said.seconds.value_or(0);
               return seconds == count || seconds == 60 * count || seconds == 3600 * count ||
                      seconds == length;
           });
}

bool SpokenMoments::contradict(const When &when) const {
    const auto saysHour = [](const Moment &one) { return one.said.time && !one.said.count; };
    const auto isWeekday = [](const Moment &one) { // on a Friday, "friday" may be the next
        return std::ranges::any_of(one.said.days, [](const QString &day) {
            return meaningOf(QStringView(day), V::weekdays) != nullptr;
        });
    };
    const auto isLength = [](const Moment &one) { return one.said.seconds.value_or(0) > 0; };
    const qint64 days = onlyDay_ && when.day ? onlyDay_->daysTo(*when.day) : 0;
    return (days != 0 && (days % 7 != 0 || std::ranges::none_of(moments_, isWeekday))) ||
           (when.time && std::ranges::any_of(moments_, saysHour) &&
            std::ranges::none_of(moments_, isLength) && !tellHour(*when.time));
}

bool SpokenMoments::contradict(int seconds) const {
    const auto isLength = [](const Moment &one) { return one.said.seconds.value_or(0) > 0; };
    const auto isBefore = [&](const Moment &one) { // "an hour, ten minutes before that"
        return isLength(one) && *one.said.seconds > seconds &&
               tellLength(*one.said.seconds - seconds);
    };
    const auto isCount = [&](const Moment &one) { return one.said.count == seconds; };
    return std::ranges::any_of(moments_, isLength)
               ? !tellLength(seconds) && std::ranges::none_of(moments_, isBefore)
               : seconds < 60 && std::ranges::any_of(moments_, isCount); // "20" are minutes
}

bool SpokenMoments::holds(const Moment &other) const {
    const auto &[said, when, words] = other;
    const auto isCounted = [&](const Moment &one) { // "in 4", "no, ten past"
        const int count = *said.count,
                  length = one.said.seconds ? *one.said.seconds : one.said.count.value_or(0);
        const int minute = one.when.time.value_or(QTime(0, 0)).minute();
        return length == count || length == 60 * count || length == 3600 * count ||
               minute == count || minute == 60 - count;
    };
    const auto isOnDay = [&](const Moment &one) {
        return one.when.day && one.when.day->dayOfWeek() == when.day->dayOfWeek();
    };
    if (said.count)
        return std::ranges::any_of(moments_, isCounted) || tellHour(QTime(*said.count, 0));
    if (said.seconds)
        return *said.seconds == 0 || tellLength(*said.seconds);
    const auto isInPart = [&](const Moment &one) { // "in the evening"
        constexpr int widest = 4 * 3600;
        return one.when.time && std::abs(one.when.time->secsTo(*said.usual)) <= widest;
    };
    return (!when.day || when.day == now_.date() || std::ranges::any_of(moments_, isOnDay)) &&
           (said.time    ? tellHour(*said.time)
            : said.usual ? std::ranges::any_of(moments_, isInPart)
                         : true);
}

QStringList SpokenMoments::toldIn(const QString &text) const {
    QStringList told;
    if (!moments_.isEmpty())
        for (const Moment &one : SpokenMoments(text, now_).moments_)
            told += holds(one) ? one.words : QStringList();
    return told;
}

bool SpokenMoments::tellAllOf(const QString &text) const {
    return std::ranges::all_of(SpokenMoments(text, now_).moments_,
                               std::bind_front(&SpokenMoments::holds, this));
}

} // namespace vebo
