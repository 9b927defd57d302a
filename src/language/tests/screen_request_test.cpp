/*
 * Checks how words about the screen are read: as an order to act or a wish to be shown, as a step
 * in a running walkthrough, and as the label of a control.
 */
#include "language/screen_request.h"

#include <gtest/gtest.h>

namespace vebo::ScreenRequest {
namespace {

TEST(ScreenRequest, OnlyAnOrderIsActedOn) {
    for (const char *order : {"Vebo, puoi aprire Firefox?", "can you open the settings",
                              "mi apri il menu", "aprilo", "chiudila", "turn on dark mode"})
        EXPECT_EQ(kind(order), Kind::act) << order;
    // Showing is the fallback, even for empty text. "dallo" and "goci" merely end like orders such
    // as "aprilo".
    for (const char *other : {"", "per favore", "mostrami il wifi", "dov'è il pulsante?",
                              "what's this", "how do I open it", "Firefox", "dallo", "goci"})
        EXPECT_EQ(kind(other), Kind::show) << other;
}

// One word too many, as in "ok fatto grazie", gives an empty optional.
TEST(ScreenRequest, AWalkthroughTakesOnlyItsOwnWords) {
    EXPECT_EQ(followUp("Ok, fatto!"), FollowUp::advance);
    EXPECT_EQ(followUp("non lo trovo"), FollowUp::repeat);
    EXPECT_EQ(followUp("Stop."), FollowUp::stop);
    EXPECT_FALSE(followUp("ok fatto grazie"));
    EXPECT_FALSE(followUp(""));
}

// Without a word for the kind of control the result is empty, not the label itself.
TEST(ScreenRequest, ALabelLosesOneWordForItsKind) {
    EXPECT_EQ(controlName("Options menu"), "options");
    EXPECT_EQ(controlName("pulsante Esporta"), "esporta");
    EXPECT_EQ(controlName("Export"), "");
    EXPECT_EQ(controlName(""), "");
}

} // namespace
} // namespace vebo::ScreenRequest
