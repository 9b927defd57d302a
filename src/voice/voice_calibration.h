#pragma once

#include "base/clock.h"
#include "platform/audio_capture.h"
#include "voice/voice_profile.h"

namespace vebo {

/// Gets to know a voice, with one sample for every two seconds in which it speaks.
class VoiceCalibration {
public:
    VoiceCalibration(Clock &clock, std::unique_ptr<AudioCapture> capture);

    /// Listens for so long, or ends at once when there is no microphone.
    Task<QList<VoiceSample>> record(milliseconds duration);

    /// Of a sound file; blocks.
    static QList<VoiceSample> samples(const QString &file);

private:
    Task<AudioBuffer> listen(milliseconds duration);

    Clock &clock_;
    std::unique_ptr<AudioCapture> capture_;
};

} // namespace vebo
