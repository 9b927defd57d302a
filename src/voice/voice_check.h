#pragma once

#include "base/task.h"
#include "model/values/voice_verdict.h"
#include "platform/audio_buffer.h"
#include "voice/voice_profile.h"

namespace vebo {

/// Tells whose voice a sound is in.
class VoiceCheck {
public:
    using Sound = QList<AudioBuffer>;

    void setProfile(bool mediaAloud, const VoiceProfile &profile) {
        mediaAloud_ = mediaAloud;
        profile_ = profile;
    }

    VoiceVerdict speakerOf(const Sound &sound) const;
    /// While speech comes out of the loudspeakers, only "Hey Vebo" does, and not in a voice that is
    /// far from the profile.
    bool letsCall(const Sound &sound, const QString &text) const;
    /// Describes a voice that comes from no loudspeaker.
    void describe(const Sound &sound, std::function<void(const VoiceSample &)> tell);

private:
    bool mediaAloud_ = false;
    VoiceProfile profile_;
    TaskSlot describing_;
};

} // namespace vebo
