/*
 * Separates replies that claim a deed was done from those that merely sound like it. Length and
 * content count as well as the opening.
 */
#include "language/claimed_deed.h"

#include <gtest/gtest.h>

#include <QString>

using namespace vebo;

TEST(ClaimedDeed, IsToldApartFromAnswers) {
    for (const char *claim :
         {"Done!", "Done, I changed it.", "Fatto.", "Okay, I've set an alarm for 7.",
          "Fatto! Ho impostato la sveglia per domattina alle sette.",
          "I have added the dinner to your calendar. Anything else?", "Ho segnato il promemoria."})
        EXPECT_TRUE(claimsDeed(claim)) << claim;
    for (const char *answer :
         {"", "Yes, I've set your alarm for 7.",
          "Done! Here is the shorter letter: Dear Anna, "
          "thank you for the lovely evening that we had on Sunday.",
          "I've added a check for empty lists: the timer starts later.", "Fatto di marmo.",
          "To set an alarm, open the clock.", "I've changed the second verse."})
        EXPECT_FALSE(claimsDeed(answer)) << answer;
}
