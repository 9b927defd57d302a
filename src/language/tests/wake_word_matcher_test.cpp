/*
 * Checks three views of the same text: match finds the name and gives what follows it,
 * stripLeading takes the name off the start, and isCalled looks for a call such as "hey" together
 * with it. The three can disagree: "senti vebo accendi la luce" holds a command, yet nothing is
 * stripped from it and it is no call.
 */
#include "language/wake_word_matcher.h"

#include <gtest/gtest.h>

using namespace vebo;

namespace {

TEST(WakeWordMatcher, FindsTheNameAndWhatFollowsIt) {
    // Stands for a missing match, which differs from the empty command that "vebo" alone gives.
    const QString nothing = "(no call)";
    struct Case {
        const char *text;
        QString command;      ///< after the name
        const char *stripped; ///< the text without the name at its start
        bool isCalled;
    };
    for (const auto &[text, command, stripped, isCalled] : {
             // The name at the start is enough for a command but not for isCalled, which is true
             // for "hey vebo", "ok vebo" and "ciao vebo".
             Case{"Vebo, apri la posta.", "apri la posta.", "apri la posta.", false},
             Case{"apri la posta", nothing, "apri la posta", false},
             Case{"vebo", "", "", false},
             Case{"ciao vebo", "", "", true},
             Case{"senti vebo accendi la luce", "accendi la luce", "senti vebo accendi la luce",
                  false},
             Case{"hey vebo apri la posta", "apri la posta", "apri la posta", true},
             Case{"HEY VEBO", "", "", true},
             Case{"ok vebo apri", "apri", "apri", true},
             Case{"hey", nothing, "hey", false},
             Case{"", nothing, "", false},
             Case{"Vebo's friend", "friend", "friend", false},
             // What sounds like the name counts only after a call.
             Case{"hey bevo che ore sono", "che ore sono", "che ore sono", true},
             Case{"eh bevo che ore sono", "che ore sono", "eh bevo che ore sono", false},
             Case{"bevo un caffè", nothing, "bevo un caffè", false},
             Case{"e vivo da solo", nothing, "e vivo da solo", false},
             Case{"io bevo un caffè", nothing, "io bevo un caffè", false},
             Case{"allora hey bevo", nothing, "allora hey bevo", true},
         }) {
        SCOPED_TRACE(text);
        // The marker replaces a missing match, so both outcomes compare as plain strings.
        EXPECT_EQ(WakeWordMatcher::match(text).value_or(nothing), command);
        EXPECT_EQ(WakeWordMatcher::stripLeading(text), stripped);
        EXPECT_EQ(WakeWordMatcher::isCalled(text), isCalled);
    }
}

} // namespace
