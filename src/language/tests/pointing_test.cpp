/*
 * Runs English and Italian requests through one yes-or-no check: does the request lean on
 * something in view, by words such as "this", "my screen" or the "lo" in "traducilo"?
 */
#include "language/pointing.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(Pointing, TellsWhatCanOnlyBeMeantBySeeingIt) {
    for (const char *said : {"is this right?", "can you help me with this",
                             "translate it into French", "what's the total on my screen",
                             "traducilo in inglese", "cosa rispondo alla mail di Marta",
                             "cosa vuol dire quest'errore", "me lo riassumi in due righe?"})
        EXPECT_TRUE(Pointing::isAtWhatIsSeen(said)) << said;
    // These name all they need, so a look at the screen would add nothing.
    for (const char *said :
         {"who was the first emperor", "tell me a joke", "remind me to call the bank",
          "chi ha scritto i Promessi sposi", "controlla il meteo"})
        EXPECT_FALSE(Pointing::isAtWhatIsSeen(said)) << said;
}
