#include "voice/wake_guard.h"

#include <gtest/gtest.h>

using namespace vebo;

TEST(WakeGuard, TellsHeadphonesFromLoudspeakers) {
    using enum AudioRoute;
    const struct {
        AudioOutput output;
        AudioRoute route;
    } cases[] = {
        {{"Built-in Audio", false, false}, speakers},
        {{"Built-in Audio", true, false}, headphones},
        {{"Maria's AirPods Pro", false, true}, headphones},
        {{"WH-1000XM5", false, true}, headphones},
        {{"Kitchen", false, true}, speakers},
        {{"Beats Audio", false, false}, speakers}, // of a notebook
        {{}, speakers},
    };
    for (const auto &[output, route] : cases)
        EXPECT_EQ(classify(output), route) << output.name.toStdString();
}

TEST(WakeGuard, KnowsWhoOnlyPlaysMusic) {
    EXPECT_FALSE(WakeGuard::hasSpeech({"vebo-player"}));
    EXPECT_FALSE(WakeGuard::hasSpeech({}));
    EXPECT_FALSE(WakeGuard::hasSpeech({"com.Spotify.Client", "org.gnome.Rhythmbox3"}));
    EXPECT_TRUE(WakeGuard::hasSpeech({"com.spotify.client", "org.mozilla.firefox"}));
    EXPECT_TRUE(WakeGuard::hasSpeech({"pid 7"}));
}
