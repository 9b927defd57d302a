#pragma once

#include <functional>
#include <memory>

#include "platform/audio_buffer.h"

namespace vebo {

class Clock;

/// The microphone, or what a program plays. Everybody who listens has one of their own.
class AudioCapture {
public:
    static std::unique_ptr<AudioCapture> ofSystem(Clock &clock);
    /// All that this program plays and nothing else, on whichever output. No sound comes while it
    /// plays nothing.
    static std::unique_ptr<AudioCapture> ofProgram(Clock &clock, const QString &programID);
    virtual ~AudioCapture() = default;

    /// A piece of sound, some 30 milliseconds long.
    std::function<void(const AudioBuffer &)> onBuffer;
    /// It is running, but there is nothing to hear with, or not any more. Sound comes by itself
    /// once there is a microphone again.
    std::function<void()> onLost;
    /// Something of what is said is lost: the sound goes on later, perhaps from another microphone.
    std::function<void()> onBreak = [] {};

    virtual void start() = 0;
    virtual void stop() = 0;

    /// As far as is known: true until a look around has found none.
    virtual bool hasMicrophone() const = 0;
    /// The user has switched it off in the system's settings, or with a key.
    virtual bool isMuted() const { return false; }
};

} // namespace vebo
