#include "assistant/outside.h"

namespace vebo {

Outside Outside::ofSystem(Clock &clock) {
    return {.desktop = Desktop::real(clock),
            .speech = SpeechVoice::ofSystem(clock),
            .microphone = AudioCapture::ofSystem(clock),
            .recognizer = SpeechRecognizer::ofSystem(clock),
            .audioUse = AudioUse::ofSystem(clock),
            .presence = Presence::ofSystem(),
            .keys = KeyWatch::ofSystem()};
}

} // namespace vebo
