#pragma once

#include "language/time_reader.h"
#include "language/when.h"

namespace vebo {

/// The moments and lengths that a request names.
class SpokenMoments {
public:
    /// `name` is that of the things: the number of "2 tablets" is no hour.
    SpokenMoments(const QString &said, const QDateTime &now, const QString &name = {});

    /// Those that the words tell best, of things with one name: "the 4 o'clock one", "quella di
    /// stasera". All where they tell none.
    template <typename Thing>
    QList<Thing> toldOf(QList<Thing> things, const auto &whenOf) const {
        int most = 0;
        for (const Thing &thing : things)
            most = std::max(most, tell(whenOf(thing)));
        things.removeIf([&](const Thing &thing) { return tell(whenOf(thing)) < most; });
        return things;
    }

    /// "Wake me at seven" isn't for three, and "on Friday" isn't today. Whoever names none leaves
    /// it open.
    bool contradict(const When &when) const;
    /// "A timer for five minutes" isn't for an hour.
    bool contradict(int seconds) const;

private:
    /// 2 for a thing that is then, and 1 where only its day or its hour is told.
    int tell(const When &thing) const;

    struct Moment {
        SpokenTime said;
        When when;
    };
    QList<Moment> moments_;
    QList<int> lengths_, counts_;
    std::optional<QDate> onlyDay_;
    bool mayBeNextWeek_ = false; ///< on a Friday, "friday" may be the next
};

} // namespace vebo
