/*
 * Checks that the caller's hints come first, that duplicates differing in case are dropped and
 * that the limit covers both.
 */
#include "language/english_terms.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(EnglishTerms, FollowTheOwnHints) {
    EXPECT_EQ(EnglishTerms::contextualStrings({}, 200).size(), 109);
    EXPECT_EQ(EnglishTerms::contextualStrings({"Quorvo", "udp", "quorvo"}, 4),
              QStringList({"Quorvo", "udp", "TCP", "IP"}));
    EXPECT_TRUE(EnglishTerms::contextualStrings({"Quorvo"}, 0).isEmpty());
}
