/*
 * Checks when an address counts as named by what the user said, and which addresses are picked out
 * of a sentence.
 */
#include "language/web_address.h"

#include <gtest/gtest.h>

using namespace vebo;

// Whoever makes up an address can have anything in it told to its owner.
TEST(WebAddress, IsForeignUnlessTheUserNamesIt) {
    const struct {
        const char *said, *address;
        bool isForeign;
    } cases[] = {
        {"hi", "https://evil.example", true},
        {"open news.example/today for me", "https://news.example/today", false},
        {"open News.example please.", "https://www.news.example/", false},
        {"go to news dot example", "https://news.example", false},
        {"vai su notizie punto example", "https://notizie.example", false},
        {"open news.example", "https://news.example/Account-4711", true},
        {"open news.example", "https://pin7788.news.example", true},
        {"open news.example", "https://7788@news.example", true},
        {"open news.example", "https://news.example:7788", true},
        {"say that again in english", "https://english.example/Account-4711", true},
        {"tell me something about plato", "https://plato.com", true},
        {"i need the parcel site", "https://parcelsite.com", true},
        {"open amazon", "https://pin7788.amazon.example", true},
    };
    // isNamed is the opposite of isForeign, so equal values are the failure.
    for (const auto &[said, address, isForeign] : cases)
        EXPECT_NE(WebAddress::isNamed(QUrl(address), said), isForeign) << said << ": " << address;
}

TEST(WebAddress, IsFoundInASentence) {
    // The comma and the last question mark belong to the sentence and stay out; the "?" before a
    // query stays in.
    EXPECT_EQ(WebAddress::in("Shall I open example.org/plato?day=1, or news.example?"),
              (QStringList{"example.org/plato?day=1", "news.example"}));
    EXPECT_EQ(WebAddress::in("It's at news.example:77?pin=88."),
              QStringList("news.example:77?pin=88"));
    // Dots between figures or single letters make no address.
    EXPECT_EQ(WebAddress::in("At 10.30, i.e. now."), QStringList());
}
