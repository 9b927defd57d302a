#pragma once

#include <memory>

#include <QStringList>

#include "base/clock.h"

namespace vebo {

/// What the sound comes out of.
struct AudioOutput {
    QString name;
    bool isHeadphones = false; ///< as far as the system knows
    bool isDetachable = false; ///< comes over USB or Bluetooth

    bool operator==(const AudioOutput &) const = default;
};

/// Who uses sound besides Vebo. All of it answers at once.
class AudioUse {
public:
    static std::unique_ptr<AudioUse> ofSystem(Clock &clock);
    virtual ~AudioUse() = default;

    /// The applications that use the microphone, by their identifiers, each once and sorted.
    virtual QStringList microphoneUsers() const = 0;
    /// The programs that play something, in the same way; not the small sounds of the desktop.
    virtual QStringList players() const = 0;
    /// The main output.
    virtual AudioOutput output() const = 0;
};

} // namespace vebo
