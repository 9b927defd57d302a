#pragma once

#include "language/when.h"

namespace vebo {

/// When a request says that something is, which tells things of one name apart: "the 4 o'clock
/// one", "quella di stasera".
class SpokenMoments {
public:
    /// `name` is that of the things: the number of "2 tablets" is no hour.
    SpokenMoments(const QString &said, const QDateTime &now, const QString &name = {});

    /// How clearly they tell a thing that is then; 0 where they don't.
    int tell(const When &thing) const;

    /// Those that the words tell, the `clearest` alone; all where they tell none.
    template <typename Thing>
    QList<Thing> toldOf(QList<Thing> things, const auto &whenOf, bool clearest = true) const {
        int most = 0;
        for (const Thing &thing : things)
            most = std::max(most, tell(whenOf(thing)));
        if (most > 0)
            things.removeIf(
                [&](const Thing &thing) { return tell(whenOf(thing)) < (clearest ? most : 1); });
        return things;
    }

private:
    struct Moment {
        When when;
        bool isPart; ///< of a day: "this evening"
        int words;
    };
    QList<Moment> moments_;
};

} // namespace vebo
