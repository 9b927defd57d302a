#pragma once

#include "platform/audio_buffer.h"

namespace vebo {

/// Sound in the pieces in which it came.
struct Recording {
    QList<AudioBuffer> pieces;
    qsizetype length = 0; ///< in samples

    void append(const AudioBuffer &sound) {
        pieces.append(sound);
        length += sound.size();
    }
    AudioBuffer takeFirst() {
        length -= pieces.first().size();
        return pieces.takeFirst();
    }
    void keepLast(std::chrono::milliseconds limit) {
        while (soundLength(length) > limit)
            takeFirst();
    }
};

} // namespace vebo
