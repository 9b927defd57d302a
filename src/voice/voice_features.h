#pragma once

#include "platform/audio_buffer.h"
#include "voice/voice_profile.h"

namespace vebo::VoiceFeatures {

/// What tells one voice from another: the means of 12 cepstral coefficients over the loud frames,
/// which describe the shape of the vocal tract, and the median pitch in semitones. Nothing when
/// there is less than 0.6 seconds of sound, or no voice in it, or only a whisper.
std::optional<VoiceSample> of(const QList<AudioBuffer> &sound);

} // namespace vebo::VoiceFeatures
