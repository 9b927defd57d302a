#pragma once

#include <memory>
#include <vector>

#include "platform/audio_buffer.h"

struct SpeexEchoState_;

namespace vebo {

/// Takes out of a microphone's sound what the loudspeakers play.
class EchoCanceller {
public:
    EchoCanceller();

    void play(const AudioBuffer &sound);
    /// What is left. Comes up to 10 ms later, and later still while it waits for what was played.
    AudioBuffer clean(const AudioBuffer &heard);
    /// What it still waits with.
    AudioBuffer rest() const;

private:
    std::unique_ptr<SpeexEchoState_, void (*)(SpeexEchoState_ *)> state_;
    std::vector<int16_t> played_, heard_;
};

} // namespace vebo
