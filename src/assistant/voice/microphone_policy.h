#pragma once

#include "platform/audio_use.h"
#include "platform/presence.h"
#include "voice/audio_ducker.h"
#include "voice/mic_usage_monitor.h"
#include "voice/presence_monitor.h"

namespace vebo {

class AppModel;
class Clock;
class MusicPlayer;
class OutputVolume;
class VoiceController;
class VoiceTraining;

/// Vebo is deaf while the user is in a call or away, minds what plays aloud, and turns other sound
/// down while it listens or speaks.
class MicrophonePolicy : public QObject {
public:
    MicrophonePolicy(Clock &clock, AppModel &model, VoiceController &voice, VoiceTraining &training,
                     OutputVolume &volume, MusicPlayer &music, std::unique_ptr<AudioUse> audioUse,
                     std::unique_ptr<Presence> presence);

    std::function<void(bool isLocked)> onLockChanged;
    /// Nobody is at the computer, or not at this screen.
    std::function<void(bool isAsleep)> onSleepChanged;
    /// The applications that use the microphone, whenever that changes.
    std::function<void(const QStringList &)> onUsers;

    void start();
    /// Tells the pages anew why Vebo doesn't hear its name, if it doesn't.
    void showWhyDeaf();

    /// The user has said or typed something.
    void noteUser() { presence_.noteVoice(); }

    /// Another program can be heard now, whatever the settings say of it.
    bool hearsPlayers() const { return microphone_.hearsPlayers(); }

    const Presence &presence() const { return presence_.presence(); }

    /// Gives the user's own volume back, before it is changed or Vebo ends.
    void restoreVolume() { ducker_.restoreNow(); }

private:
    void watchCalls();
    void watchMedia();
    void watchPresence();
    void duck();
    void sleepChanged(const std::optional<MicSleepReason> &reason);

    AppModel &model_;
    VoiceController &voice_;
    VoiceTraining &training_;
    std::unique_ptr<MusicVolume> music_;
    AudioDucker ducker_;
    MicUsageMonitor microphone_;
    PresenceMonitor presence_;
    std::optional<MicSleepReason> sleepReason_;
};

} // namespace vebo
