/*
 * Plays a computed tone through playSound and checks at the loudspeakers that it lasts.
 */
#include "platform/sound.h"

#include <cmath>

#include "testing/loudspeakers.h"
#include "testing/run_task.h"

using namespace vebo;

namespace {

constexpr int rate = 22050;

// Gives 16-bit samples: 0.3 seconds are 6615 of them, or 13230 bytes.
QByteArray tone(double seconds) {
    QByteArray samples;
    for (int i = 0; i < seconds * rate; ++i) {
        const auto sample = qint16(10000 * std::sin(i * 0.1));
        samples.append(reinterpret_cast<const char *>(&sample), 2);
    }
    return samples;
}

TEST(Sound, IsHeardToItsEnd) {
    Loudspeakers loudspeakers;
    const QByteArray samples = tone(0.3);
    const Channel<QByteArray> channel;
    // 1001 bytes are 500 samples and one byte of the next, which must be joined with the following
    // piece.
    channel.push(samples.first(1001)); // half a sample
    channel.push(samples.sliced(1001));
    channel.close();
    EXPECT_TRUE(runTask(playSound(channel, rate)));
    ASSERT_TRUE(loudspeakers.firstSound);
    EXPECT_GE(*loudspeakers.lastSound - *loudspeakers.firstSound, 200ms);
}

} // namespace
