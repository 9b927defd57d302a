#pragma once

#include "language/time_reader.h"
#include "language/when.h"

namespace vebo {

/// The moments that a request names: "the 4 o'clock one", "quella di stasera".
class SpokenMoments {
public:
    /// `name` is that of the things: the number of "2 tablets" is no hour.
    SpokenMoments(const QString &said, const QDateTime &now, const QString &name = {});

    /// Those that the words tell best, of things with one name. All where they tell none.
    template <typename Thing>
    QList<Thing> toldOf(QList<Thing> things, const auto &whenOf) const {
        int most = 0;
        for (const Thing &thing : things)
            most = std::max(most, tell(whenOf(thing)));
        things.removeIf([&](const Thing &thing) { return tell(whenOf(thing)) < most; });
        return things;
    }

private:
    struct Moment {
        SpokenTime said;
        When when; ///< empty for a length, or several days
    };
    /// 2 for a thing that is then, and 1 where only its day or its hour is told.
    int tell(const When &thing) const;

    QList<Moment> moments_;
};

} // namespace vebo
