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
        if (next_)
            return;
        due_ = clock_.uptime();
        waitForPiece();
    }
    void stop() override { next_.reset(); }
    bool hasMicrophone() const override { return true; }

private:
    void waitForPiece() {
        constexpr milliseconds length = 20ms;
        constexpr qsizetype size = audioRate * length / 1s;
        due_ += length; // by the clock, so that late pieces don't add up
        next_ = clock_.after(due_ - clock_.uptime(), [this] {
            AudioBuffer piece = sound_.mid(position_, size);
            piece.resize(size);
            position_ += size;
            waitForPiece();
            onBuffer(piece);
        });
    }

    Clock &clock_;
    AudioBuffer sound_;
    qsizetype position_ = 0;
    milliseconds due_ = 0ms; ///< the next piece
    DelayedCall next_;
};

} // namespace vebo
