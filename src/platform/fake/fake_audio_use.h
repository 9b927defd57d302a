#pragma once

#include "platform/audio_use.h"

namespace vebo {

/// Says what the test has put into it.
struct FakeAudioUse : AudioUse {
    QStringList recording, playing;
    bool hasHeadphones = false;

    QStringList microphoneUsers() const override { return recording; }
    QStringList players() const override { return playing; }
    bool usesHeadphones() const override { return hasHeadphones; }
};

} // namespace vebo
