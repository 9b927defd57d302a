#pragma once

#include "model/notch/stealth_band.h"
#include "platform/audio_buffer.h"

namespace vebo {

/// An overheard sentence.
struct StealthHeard {
    QString text;
    StealthBand::Source source;
    QString localeID;         ///< in which it was recognised
    QList<AudioBuffer> voice; ///< its sound, to tell whose it is; only from the room
};

} // namespace vebo
