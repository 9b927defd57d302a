/*
 * Checks that PastedParts picks out what has come into a text in one go, given nothing but the
 * whole text after each change.
 */
#include "model/notch/pasted_parts.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(PastedParts, AreWhatComesAtOnce) {
    PastedParts parts;
    QString text;
    const auto type = [&](const QString &letters, qsizetype place) {
        // One call of follow() per letter is what makes it typing; paste hands over all its
        // letters in a single call.
        for (const QChar letter : letters) {
            text.insert(place++, letter);
            parts.follow(text);
        }
    };
    const auto paste = [&](const QString &words, qsizetype place) {
        parts.follow(text.insert(place, words));
    };
    type("explain this: ", 0);
    EXPECT_EQ(parts.texts(), QStringList());
    paste("Dear customer", text.size());
    type(", please", text.size());
    EXPECT_EQ(parts.texts(), QStringList("Dear customer"));
    // Parts are listed by their place in the text, not by when they came, and without the blank at
    // their end.
    paste("Hello! ", 0);
    EXPECT_EQ(parts.texts(), (QStringList{"Hello!", "Dear customer"}));
    type("est", text.indexOf(" customer"));
    EXPECT_EQ(parts.texts(), (QStringList{"Hello!", "Dear", "customer"})) << "typed into it";
    parts.follow(text = "Hello!");
    EXPECT_EQ(parts.texts(), QStringList("Hello!"));
    parts.follow(text = "");
    EXPECT_EQ(parts.texts(), QStringList());
}
