#pragma once

#include "base/error.h"
#include "platform/audio_buffer.h"

namespace vebo {

/// The first channel of a sound file of any common kind.
Result<AudioBuffer> readAudioFile(const QString &path);

} // namespace vebo
