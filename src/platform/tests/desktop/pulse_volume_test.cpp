/*
 * Tests OutputVolume against the running sound server, with pactl as the second party: what one
 * side sets, the other must see. The connection is made in the background, so the tests first wait
 * until a volume is known.
 */
#include "platform/output_volume.h"

#include "testing/pactl.h"

using namespace vebo;

namespace {

TEST(PulseVolume, SetsAndFollowsTheMainOutput) {
    SystemClock clock;
    const auto volume = OutputVolume::ofSystem(clock);
    EXPECT_FALSE(volume->volume()) << "not connected yet";
    ASSERT_TRUE(waitUntil([&] { return volume->volume().has_value(); }));

    EXPECT_TRUE(volume->setVolume(0.3));
    // Read without a wait: the new volume must show here at once, while the server may take a
    // moment longer.
    EXPECT_NEAR(*volume->volume(), 0.3, 0.001);
    EXPECT_TRUE(
        waitUntil([] { return pactl({"get-sink-volume", "@DEFAULT_SINK@"}).contains(" 30%"); }));
    for (const bool muted : {true, false}) {
        EXPECT_TRUE(volume->setMuted(muted));
        EXPECT_TRUE(waitUntil([&] {
            return pactl({"get-sink-mute", "@DEFAULT_SINK@"}).contains(muted ? "yes" : "no");
        }));
    }

    pactl({"set-sink-volume", "@DEFAULT_SINK@", "80%"});
    EXPECT_TRUE(waitUntil([&] { return std::abs(*volume->volume() - 0.8) < 0.001; }));
}

TEST(PulseVolume, KnowsOutputsThatArentInUse) {
    // pactl prints the number of the new module, which is needed to unload it. A null sink is an
    // output that plays nowhere.
    const QString module = pactl({"load-module", "module-null-sink", "sink_name=earphones"});
    SystemClock clock;
    const auto volume = OutputVolume::ofSystem(clock);
    ASSERT_TRUE(waitUntil([&] { return volume->volumeOf("earphones").has_value(); }));
    // Noted before the default changes, because afterwards it is the output not in use, and the
    // default to go back to.
    const QString speakers = volume->mainOutput();
    pactl({"set-default-sink", "earphones"});
    EXPECT_TRUE(waitUntil([&] { return volume->mainOutput() == "earphones"; }));
    EXPECT_TRUE(volume->setVolumeOf(speakers, 0.6));
    EXPECT_TRUE(waitUntil([&] { return pactl({"get-sink-volume", speakers}).contains(" 60%"); }));
    pactl({"set-default-sink", speakers});
    pactl({"unload-module", module.trimmed()});
    EXPECT_TRUE(waitUntil([&] { return !volume->volumeOf("earphones"); }));
}

TEST(PulseVolume, IsSetEvenWhenItIsTheLastThing) {
    SystemClock clock;
    {
        const auto volume = OutputVolume::ofSystem(clock);
        ASSERT_TRUE(waitUntil([&] { return volume->volume().has_value(); }));
        EXPECT_TRUE(volume->setVolume(0.42));
    }
    // The volume object is already destroyed, and pactl is asked just once. The change must
    // therefore have reached the server by the end of the block, and not be lost with the
    // connection.
    EXPECT_TRUE(pactl({"get-sink-volume", "@DEFAULT_SINK@"}).contains(" 42%"));
}

} // namespace
