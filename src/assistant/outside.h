#pragma once

#include "answers/listening/stealth_listener.h"
#include "assistant/brains/brains.h"
#include "platform/audio_capture.h"
#include "platform/audio_use.h"
#include "platform/calendars.h"
#include "platform/desktop.h"
#include "platform/key_watch.h"
#include "platform/presence.h"
#include "platform/speech_recognizer.h"
#include "platform/speech_voice.h"
#include "skills/music/music_skill.h"

namespace vebo {

/// All through which the assistant hears, speaks and acts, so that tests can hand in other things.
struct Outside {
    Desktop desktop;
    Brains::Places brains;
    std::unique_ptr<SpeechVoice> speech;
    std::unique_ptr<AudioCapture> microphone;
    std::unique_ptr<SpeechRecognizer> recognizer;
    std::unique_ptr<AudioUse> audioUse;
    std::unique_ptr<Presence> presence;
    std::unique_ptr<KeyWatch> keys;
    std::unique_ptr<AudioCapture> calibration; ///< hears beside the microphone
    std::unique_ptr<Calendars> calendars;
    MusicSkill::Places music;
    StealthListener::Devices stealth;

    static Outside ofSystem(Clock &clock);
};

} // namespace vebo
