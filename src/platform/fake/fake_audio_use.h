#pragma once

#include "platform/audio_use.h"

namespace vebo {

/// Says what the test has put into it.
struct FakeAudioUse : AudioUse {
    QStringList recording, playing;
    AudioOutput mainOutput;

    QStringList microphoneUsers() const override { return recording; }
    QStringList players() const override { return playing; }
    AudioOutput output() const override { return mainOutput; }
};

} // namespace vebo
