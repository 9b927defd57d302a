#pragma once

#include "base/task.h"
#include "model/values/voice_verdict.h"
#include "platform/audio_capture.h"
#include "voice/voice_calibration.h"
#include "voice/voice_profile.h"

namespace vebo {

class AppModel;
class Clock;
class Speaker;
class VoiceController;

/// Learns the user's voice from what they say, so that the wake word in a film is told apart from
/// theirs; and knows the voices that Vebo can speak with.
class VoiceTraining {
public:
    VoiceTraining(Clock &clock, AppModel &model, Speaker &speaker, VoiceController &voice,
                  std::unique_ptr<AudioCapture> microphone);

    /// From a command, which anybody may have given: only what is like the user's voice counts
    /// once that is known.
    void learn(const VoiceSample &sample);
    /// Listens to the user for 8 seconds.
    void calibrate();
    void forget();
    void setMediaAloud(bool mediaAloud);
    bool isCalibrated() const { return profile_.samples.size() >= 3; }

    Task<VoiceVerdict> whoseVoice(QList<AudioBuffer> sound);
    /// For developers: these are the user's voice now, and nothing is saved any more.
    void tryOut(const QList<VoiceSample> &samples);

    /// Gives the settings' pages the voices of the user's language, and the profile's state in it.
    void followLanguage();

private:
    void keep(const VoiceSample &sample);
    void changed();
    Task<> recordVoice();
    Task<> readVoices();

    AppModel &model_;
    Speaker &speaker_;
    VoiceController &voice_;
    VoiceCalibration calibration_;
    VoiceProfile profile_;
    bool savesVoice_ = true;
    bool mediaAloud_ = false;
    TaskSlot recording_, reading_;
};

} // namespace vebo
