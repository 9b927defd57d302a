#pragma once

#include "model/app_model.h"
#include "voice/speaker.h"
#include "voice/voice_controller.h"

namespace vebo {

/// Learns the user's voice from what they say, so that the wake word in a film is told apart from
/// theirs; and knows the voices that Vebo can speak with.
class VoiceDesk {
public:
    VoiceDesk(AppModel &model, Speaker &speaker, VoiceController &voice);

    void learn(const VoiceSample &sample);
    void forget();
    void setMediaAloud(bool mediaAloud);
    bool isCalibrated() const { return profile_.samples.size() >= 3; }

    /// Lists the voices of the user's language for the settings page.
    void loadVoices();

private:
    void changed();
    Task<> readVoices();

    AppModel &model_;
    Speaker &speaker_;
    VoiceController &voice_;
    VoiceProfile profile_;
    bool mediaAloud_ = false;
    TaskSlot reading_;
};

} // namespace vebo
