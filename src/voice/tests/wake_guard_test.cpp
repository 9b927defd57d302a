/*
 * Checks that known music players and an empty list count as no speech, while one unknown program
 * among them does.
 */
#include "voice/wake_guard.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(WakeGuard, KnowsWhoOnlyPlaysMusic) {
    EXPECT_FALSE(WakeGuard::hasSpeech({"vebo-player"}));
    EXPECT_FALSE(WakeGuard::hasSpeech({}));
    EXPECT_FALSE(WakeGuard::hasSpeech({"spotify", "org.gnome.Rhythmbox3"}));
    EXPECT_TRUE(WakeGuard::hasSpeech({"Spotify", "Firefox"}));
    EXPECT_TRUE(WakeGuard::hasSpeech({"pid 7"}));
}
