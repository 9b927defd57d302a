/*
 * Records the monitor of the default output through parec and notes when sound comes in. The
 * constructor waits for the first samples, and hear() then checks each block. The times are those
 * at which a block arrives, not those at which it was played.
 */
#pragma once

#include <chrono>
#include <optional>
#include <stdexcept>

#include "system/process/child_process.h"
#include "testing/run_task.h"

namespace vebo {

/// What can be heard from the loudspeakers of the private desktop.
class Loudspeakers {
public:
    using Time = std::chrono::steady_clock::time_point;

    /// Returns when it hears, be it silence.
    Loudspeakers() {
        recorder_.onOutput = [this](const QByteArray &samples) { hear(samples); };
        const auto started = recorder_.start({"/usr/bin/parec",
                                              {"--raw", "--format=s16le", "--channels=1",
                                               "--latency-msec=10", "--device=@DEFAULT_MONITOR@"},
                                              {},
                                              QProcessEnvironment::systemEnvironment()});
        // Fails when parec doesn't start, ends without a sample, or gives none within the ten
        // seconds of waitUntil().
        if (!started || !waitUntil([this] { return hears_ || !recorder_.isRunning(); }) || !hears_)
            throw std::runtime_error(
                "This test needs the private desktop: src/testing/with-desktop");
    }

    std::optional<Time> firstSound, lastSound; ///< reset them as you like

private:
    void hear(const QByteArray &samples) {
        // Silence counts too, since the constructor waits for samples and not for sound.
        hears_ = true;
        constexpr int audible = 100; // of 32767
        const auto *sample = reinterpret_cast<const qint16 *>(samples.constData());
        // A single sample makes the whole block audible: 100 is still silence, -101 is not.
        if (std::none_of(sample, sample + samples.size() / 2,
                         [](qint16 value) { return std::abs(value) > audible; }))
            return;
        lastSound = std::chrono::steady_clock::now();
        if (!firstSound)
            firstSound = lastSound;
    }

    ChildProcess recorder_;
    bool hears_ = false;
};

} // namespace vebo
