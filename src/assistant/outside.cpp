#include "assistant/outside.h"

#include "platform/system_keychain.h"

namespace vebo {

Outside Outside::ofSystem(Clock &clock) {
    return {.desktop = Desktop::real(clock),
            .brains = {.keys = std::make_unique<SystemKeychain>(clock, providerKeyService)},
            .speech = SpeechVoice::ofSystem(clock),
            .microphone = AudioCapture::ofSystem(clock),
            .recognizer = SpeechRecognizer::ofSystem(clock),
            .audioUse = AudioUse::ofSystem(clock),
            .presence = Presence::ofSystem(),
            .keys = KeyWatch::ofSystem(),
            .calibration = AudioCapture::ofSystem(clock),
            .calendars = Calendars::ofDesktop(clock),
            .music = MusicSkill::Places::ofUser(),
            .stealth = StealthListener::Devices::ofSystem(clock)};
}

} // namespace vebo
