#pragma once

#include "base/clock.h"
#include "platform/audio_capture.h"

namespace vebo {

/// A microphone that hears a recording, and silence after it, as fast as the clock runs.
class RecordedSound : public AudioCapture {
public:
    RecordedSound(Clock &clock, AudioBuffer sound)
        : clock_(clock)
        , sound_(std::move(sound)) {}

    void start() override {
        if (!next_)
            wait();
    }
    void stop() override { next_.reset(); }
    bool hasMicrophone() const override { return true; }

private:
    void wait() {
        next_ = clock_.after(pieceLength, [this] {
            wait();
            constexpr qsizetype size = audioRate * pieceLength / 1s;
            AudioBuffer piece = sound_.mid(position_, size);
            piece.resize(size);
            position_ += size;
            onBuffer(piece);
        });
    }

    static constexpr milliseconds pieceLength = 20ms;

    Clock &clock_;
    AudioBuffer sound_;
    qsizetype position_ = 0;
    Alarm next_;
};

} // namespace vebo
