#pragma once

#include <functional>

#include <pulse/stream.h>

#include "platform/audio_buffer.h"

namespace vebo {

/// One stream of sound from the sound server, for as long as this exists. Its callbacks may destroy
/// it.
class PulseRecording {
public:
    /// What is recorded, such as a microphone.
    struct Source {
        QByteArray name;
    };
    /// What one stream of a program plays. The server ends it when that moves to another output.
    struct Player {
        uint32_t stream;
    };

    struct Callbacks {
        std::function<void(const AudioBuffer &)> onBuffer;
        std::function<void()> onEnd;
    };

    PulseRecording(pa_context *server, const Source &source, Callbacks callbacks);
    PulseRecording(pa_context *server, Player player, Callbacks callbacks);
    Q_DISABLE_COPY(PulseRecording)
    ~PulseRecording();

private:
    PulseRecording(pa_context *server, Callbacks callbacks);
    void connect(const char *source);
    void read();

    pa_stream *stream_;
    Callbacks callbacks_;
};

} // namespace vebo
