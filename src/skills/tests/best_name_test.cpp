/*
 * Checks that bestName gives the position of the name behind articles, prepositions and words like
 * "il timer", and none for "the one" or a noun that isn't listed.
 */
#include "skills/best_name.h"

#include <gtest/gtest.h>

namespace vebo {

TEST(BestName, IsFoundBehindWhatPeoplePutBeforeIt) {
    const QStringList names{"l'uovo", "i biscotti", "Anna's party"};
    const struct {
        const char *spoken;
        std::optional<qsizetype> found;
    } cases[] = {
        {"dell'uovo", 0},   {"il timer dell'uovo", 0}, {"quello dei biscotti", 1},
        {"dell'acqua", {}}, {"the one", {}},
    };
    for (const auto &[spoken, found] : cases)
        EXPECT_EQ(bestName(spoken, names, 0.7), found) << spoken;
}

} // namespace vebo
