/*
 * Checks that text is counted and cut by what a reader sees as one character, and that the
 * characters joined again give the same text.
 */
#include "base/characters.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(Characters, AreWhatAPersonCounts) {
    const struct {
        QString text;
        qsizetype count;
        QString firstTwo;
        QString lastTwo;
    } cases[] = {
        {"", 0, "", ""},
        {"a", 1, "a", "a"},
        {"ciao", 4, "ci", "ao"},
        {u"pe\u0301rche\u0301"_qs, 6, u"pe\u0301"_qs, u"he\u0301"_qs},
        {u"a👨‍👩‍👧b"_qs, 3, u"a👨‍👩‍👧"_qs, u"👨‍👩‍👧b"_qs},
        {u"🇮🇹🇬🇧x"_qs, 3, u"🇮🇹🇬🇧"_qs, u"🇬🇧x"_qs},
        {u"👍🏽!"_qs, 2, u"👍🏽!"_qs, u"👍🏽!"_qs},
    };
    // The accented word has 8 UTF-16 units but 6 characters, as each accent belongs to the letter
    // before it. Asking "a" for two characters gives all it has.
    for (const auto &[text, count, firstTwo, lastTwo] : cases) {
        EXPECT_EQ(characterCount(text), count) << qPrintable(text);
        EXPECT_EQ(characters(text).join(QString()), text);
        EXPECT_EQ(firstCharacters(text, 2), firstTwo) << qPrintable(text);
        EXPECT_EQ(lastCharacters(text, 2), lastTwo) << qPrintable(text);
        EXPECT_EQ(firstCharacters(text, 0), "");
    }
}
