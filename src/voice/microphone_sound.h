#pragma once

#include <optional>

#include "base/clock.h"
#include "platform/audio_capture.h"

namespace vebo {

/// The microphone's sound, each piece with the time at which it was heard. While sound is awaited,
/// a microphone that gives none is silent: then empty pieces come.
class MicrophoneSound {
public:
    MicrophoneSound(Clock &clock, std::unique_ptr<AudioCapture> capture);

    std::function<void(const AudioBuffer &, milliseconds heardAt)> onSound;
    std::function<void()> onBreak; ///< something of what is said is lost
    /// Nothing has been heard since it was opened, and may never be.
    std::function<void()> onSilence;
    /// Says why, once until it works again.
    std::function<void(const QString &reason)> onFailure;

    const AudioCapture &capture() const { return *capture_; }
    bool hasFailed() const { return hasFailed_; }

    void open() { capture_->start(); }
    void close();
    void await(bool isAwaited);

private:
    milliseconds timeOf(const AudioBuffer &sound);
    void take(const AudioBuffer &sound);
    void lose();

    Clock &clock_;
    std::unique_ptr<AudioCapture> capture_;
    std::optional<milliseconds> lastSound_; ///< since it was opened
    milliseconds soundTime_{};
    bool hasFailed_ = false;
    DelayedCall standstillCheck_;
};

} // namespace vebo
