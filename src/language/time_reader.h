#pragma once

#include <QTime>

#include "language/duration_words.h"
#include "language/words.h"

namespace vebo {

/// What some words say about time: a length, or the day, the part of the day and the hour of a
/// moment, as far as they are said together.
struct SpokenTime {
    static constexpr int firstHour = 5; ///< of a day; until then it is the night before

    int begin = 0, end = 0;     ///< its place among the words
    std::optional<int> seconds; ///< of a length; 0 where it is too long or can't be read
    bool isFromNow = false;     ///< "in ten minutes"
    QStringList days;           ///< "next monday", as DayPhrase reads it
    std::optional<DurationWords::Period> part;
    std::optional<QTime> usual; ///< of a mere part of the day: "this evening"
    std::optional<QTime> time;
    bool isOfNight = false;   ///< "tonight", "Friday night": what is early then is after midnight
    bool isBare = false;      ///< "half past four", in the night or in the afternoon
    std::optional<int> count; ///< all that is said is a number, which may be an hour or not: "15"
};

/// Reads times in words and in digits, in both languages at once.
class TimeReader {
public:
    explicit TimeReader(Words words)
        : words_(words) {}

    /// All of them, one after the other. A part of the day is for a later hour of its clause too:
    /// "tonight wake me at ten".
    QList<SpokenTime> all() const;
    /// What these words say together, which say nothing else
    std::optional<SpokenTime> whole() const;

    /// "Twenty minutes", "an hour and a half", "2h30"
    std::optional<SpokenTime> lengthAt(int place) const;
    /// "Domani sera alle otto e mezza", "half past six on Friday", "in two hours"
    std::optional<SpokenTime> momentAt(int place) const;

private:
    struct Amount {
        double value;
        int end;
    };
    std::optional<Amount> amountAt(int place) const;
    std::optional<Amount> fractionAt(int place) const;

    struct Length {
        double seconds, unit;
        int end;
    };
    std::optional<Length> unitAt(int place) const;

    struct Clock {
        int hour;
        double minutes; ///< below 0 before the hour
        int end;
        bool isClear = false;
        bool isBare = false;
    };
    std::optional<Clock> hourAt(int place) const;
    std::optional<Clock> clockAt(int place) const;
    std::optional<Amount> minutesAt(int place, bool isJoined) const;
    std::optional<DurationWords::Period> partAt(int place) const;
    bool isDayAt(int place) const;
    std::optional<SpokenTime> saidAt(int place) const;

    QStringView word(int place) const {
        return place >= 0 && place < words_.count() ? words_.word(place) : QStringView();
    }
    bool isAnd(int place) const { return DurationWords::isAnd(word(place)); }

    Words words_;
};

} // namespace vebo
