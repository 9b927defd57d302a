/*
 * Keeps the turned-down output's name and volumes on disk from begin() to end(), and leaves them
 * there for putBack(), which polls until that output can be read, when it has vanished or the
 * program ended early.
 */
#include "voice/lowered_output.h"

#include <cmath>

#include <QFile>

#include "base/vebo_files.h"
#include "voice/ducked_volume.h"

namespace vebo {

static QString path() {
    return VeboFiles::path("lowered-output.json");
}

LoweredOutput::LoweredOutput(Clock &clock, OutputVolume &outputs)
    : clock_(clock)
    , outputs_(outputs) {
    if (const auto left = VeboFiles::loadAs<Lowered>(path()); !left.output.isEmpty())
        puttingBack_.start(putBack(left));
}

void LoweredOutput::begin(double users, double lowered) {
    lowered_ = {outputs_.mainOutput(), users, lowered};
    (void)VeboFiles::save(*lowered_, path());
}

void LoweredOutput::end() {
    const std::optional<Lowered> lowered = std::exchange(lowered_, std::nullopt);
    if (lowered && !outputs_.volumeOf(lowered->output))
        puttingBack_.start(putBack(*lowered));
    else
        QFile::remove(path());
}

Task<> LoweredOutput::putBack(Lowered lowered) {
    std::optional<double> volume;
    while (!(volume = outputs_.volumeOf(lowered.output)))
        co_await clock_.pause(2s);
    // Vebo may have ended in the middle of a fade. Any other volume is the user's.
    for (int step = 1; step <= DuckedVolume::steps; ++step) {
        // From 0.8 down to 0.2 the steps are 0.65, 0.5, 0.35 and 0.2; a reading of 0.5 matches the
        // second, so 0.8 is set.
        const double faded =
            std::lerp(lowered.users, lowered.now, double(step) / DuckedVolume::steps);
        if (std::abs(*volume - faded) < 0.01)
            outputs_.setVolumeOf(lowered.output, lowered.users);
    }
    // While this waited, begin() may have written a new record, which must stay.
    if (!lowered_)
        QFile::remove(path());
}

} // namespace vebo
