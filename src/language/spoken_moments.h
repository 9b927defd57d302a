#pragma once

#include "language/time_reader.h"
#include "language/when.h"

namespace vebo {

/// The moments and lengths that a text names: a request, or what was done and told.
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

    /// The words of those times in a text which are told here too, however either says them: "half
    /// past six" for 18:30, "an hour before" for two moments between which one lies.
    QStringList toldIn(const QString &text) const;
    bool tellAllOf(const QString &text) const;

private:
    struct Moment {
        SpokenTime said;
        When when; ///< empty for a length, or several days
        QStringList words;
    };
    /// 2 for a thing that is then, and 1 where only its day or its hour is told.
    int tell(const When &thing) const;
    bool tellLength(int seconds) const;
    bool tellHour(QTime time) const;
    bool holds(const Moment &other) const;

    QDateTime now_;
    QList<Moment> moments_;
    std::optional<QDate> onlyDay_;
};

} // namespace vebo
