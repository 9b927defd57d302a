#pragma once

#include <memory>

#include <QStringList>

#include "base/clock.h"

namespace vebo {

/// Who uses sound besides Vebo. All of it answers at once.
class AudioUse {
public:
    static std::unique_ptr<AudioUse> ofSystem(Clock &clock);
    virtual ~AudioUse() = default;

    /// The applications that use the microphone, by their identifiers, each once and sorted.
    virtual QStringList microphoneUsers() const = 0;
    /// The programs that play something, in the same way; not the small sounds of the desktop.
    virtual QStringList players() const = 0;
    /// All of it goes to headphones, which the microphone doesn't hear.
    virtual bool usesHeadphones() const = 0;
};

} // namespace vebo
