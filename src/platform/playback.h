#pragma once

#include <functional>

#include "base/clock.h"
#include "base/error.h"

namespace vebo {

/// Plays files of music, one at a time.
class Playback {
public:
    static std::unique_ptr<Playback> ofSystem(Clock &clock);

    virtual ~Playback() = default;

    /// Where the song is, in seconds; comes now and then.
    std::function<void(double)> onPosition;
    /// The song is over, or can't go on.
    std::function<void(const Result<> &)> onEnd;

    /// A song is about to be asked for.
    virtual void prepare() = 0;

    /// Takes the place of what played, and gives the song's length in seconds. Drop the task
    /// before the next call. Error::Code::invalid: this file can't be played.
    /// Error::Code::notFound: there is no sound output.
    virtual Task<Result<double>> play(QString file) = 0;

    virtual void pause() = 0;
    /// `seconds`: where it has paused, or was moved to since.
    virtual void resume(double seconds) = 0;
    virtual void seek(double seconds) = 0;
    virtual void stop() = 0;
};

} // namespace vebo
