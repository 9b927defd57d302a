/*
 * Checks two yes-or-no questions about a request: whether it is about coding, and whether it asks
 * what the assistant can do.
 */
#include "language/coding_signal.h"
#include "language/tips.h"

#include <gtest/gtest.h>

namespace vebo {

// Case, hyphens and punctuation must not matter, but word borders must: "prototype checks"
// contains the letters of "type check" and is still refused.
TEST(CodingSignal, wordsAndPhrases) {
    EXPECT_TRUE(CodingSignal::isCoding(u"Fix the crash in the login"));
    EXPECT_TRUE(CodingSignal::isCoding(u"Apri il file"));
    EXPECT_TRUE(CodingSignal::isCoding(u"Open a pull-request!"));
    EXPECT_TRUE(CodingSignal::isCoding(u"Run a type check"));
    EXPECT_FALSE(CodingSignal::isCoding(u"Pull the door"));
    EXPECT_FALSE(CodingSignal::isCoding(u"prototype checks"));
    EXPECT_FALSE(CodingSignal::isCoding(u"Che tempo fa"));
    EXPECT_FALSE(CodingSignal::isCoding(u""));
}

// "what can you document" starts with the letters of "what can you do", so whole words have to
// match.
TEST(Tips, capabilityQuestions) {
    EXPECT_TRUE(Tips::isCapabilityQuestion(u"Ehi, cosa sai fare?"));
    EXPECT_TRUE(Tips::isCapabilityQuestion(u"What can you do for me"));
    EXPECT_TRUE(Tips::isCapabilityQuestion(u"Vebo, help!"));
    EXPECT_FALSE(Tips::isCapabilityQuestion(u"help me with this letter"));
    EXPECT_FALSE(Tips::isCapabilityQuestion(u"cosa sai"));
    EXPECT_FALSE(Tips::isCapabilityQuestion(u"so what can you document"));
}

} // namespace vebo
