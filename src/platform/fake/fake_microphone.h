#pragma once

#include "platform/audio_capture.h"

namespace vebo {

/// A microphone that hears what it is given, while it is open.
class FakeMicrophone : public AudioCapture {
public:
    bool isOpen = false;
    bool isPlugged = true;

    void hear(const AudioBuffer &sound) {
        if (isOpen && isPlugged)
            onBuffer(sound);
    }
    void setPlugged(bool plugged) {
        isPlugged = plugged;
        if (isOpen && !isPlugged)
            onLost();
    }

    void start() override {
        if (!std::exchange(isOpen, true) && !isPlugged)
            onLost();
    }
    void stop() override { isOpen = false; }
    bool hasMicrophone() const override { return isPlugged; }
};

} // namespace vebo
