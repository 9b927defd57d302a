/*
 * Picks, from a list of dated things, those whose time fits what was said, and keeps them all when
 * nothing said tells them apart.
 */
#include <gtest/gtest.h>

#include "language/spoken_moments.h"

namespace vebo {

TEST(SpokenMoments, ChooseAmongThingsOfOneName) {
    // Noon on the 5th makes "stasera" things[1] at 20:00 and "tomorrow" things[2] on the 6th.
    const QDateTime thursday({2026, 3, 5}, {12, 0});
    const QStringList things{"2026-03-05 16:00", "2026-03-05 20:00", "2026-03-06 20:00"};
    const struct {
        const char *said;
        QStringList told;
    } cases[] = {
        {"cancel the 4 o'clock one", {things[0]}},
        {"quella di stasera", {things[1]}},
        {"the one tomorrow", {things[2]}},
        {"the ones at eight", {things[1], things[2]}},
        {"cancel it", things},
        {"the 4 tablets", things},
    };
    // The third argument is a name whose 4 is no time, so "the 4 tablets" leaves all three.
    for (const auto &[said, told] : cases)
        EXPECT_EQ(SpokenMoments(said, thursday, "4 tablets")
                      .toldOf(things, [&](const QString &one) { return *When::of(one, thursday); }),
                  told)
            << said;
}

} // namespace vebo
