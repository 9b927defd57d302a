#include "voice/wake_guard.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(WakeGuard, TellsHeadphonesFromLoudspeakers) {
    const struct {
        AudioOutput output;
        bool isWorn;
    } cases[] = {
        {{"Built-in Audio", false, false}, false},
        {{"Built-in Audio", true, false}, true},
        {{"Maria's AirPods Pro", false, true}, true},
        {{"WH-1000XM5", false, true}, true},
        {{"Kitchen", false, true}, false},
        {{"Beats Audio", false, false}, false}, // of a notebook
        {{}, false},
    };
    for (const auto &[output, expected] : cases)
        EXPECT_EQ(isWorn(output), expected) << output.name.toStdString();
}

TEST(WakeGuard, KnowsWhoOnlyPlaysMusic) {
    EXPECT_FALSE(WakeGuard::hasSpeech({"vebo-player"}));
    EXPECT_FALSE(WakeGuard::hasSpeech({}));
    EXPECT_FALSE(WakeGuard::hasSpeech({"com.Spotify.Client", "org.gnome.Rhythmbox3"}));
    EXPECT_TRUE(WakeGuard::hasSpeech({"com.spotify.client", "org.mozilla.firefox"}));
    EXPECT_TRUE(WakeGuard::hasSpeech({"pid 7"}));
}
