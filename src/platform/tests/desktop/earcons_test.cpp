/*
 * Plays four sounds by name and listens at the loudspeakers: each must begin, and then end within
 * two seconds.
 */
#include "platform/earcons.h"

#include "testing/loudspeakers.h"
#include "testing/run_task.h"

using namespace vebo;

TEST(Earcons, AreHeardAndShort) {
    Loudspeakers loudspeakers;
    Earcons earcons;
    for (const char *name : {"Pop", "Tink", "Basso", "Ring"}) {
        loudspeakers.firstSound.reset();
        earcons.play(name, 0.35);
        ASSERT_TRUE(waitUntil([&] { return loudspeakers.firstSound.has_value(); })) << name;
        // A pause of 100 ms counts as the end; shorter ones belong to the sound.
        waitUntil(
            [&] { return Loudspeakers::Time::clock::now() - *loudspeakers.lastSound > 100ms; });
        EXPECT_LT(*loudspeakers.lastSound - *loudspeakers.firstSound, 2s) << name;
    }
}
