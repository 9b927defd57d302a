#pragma once

#include "platform/output_volume.h"
#include "voice/ducked_volume.h"
#include "voice/lowered_output.h"

namespace vebo {

/// The music as the ducker sees it. All of it answers at once.
class MusicVolume {
public:
    virtual ~MusicVolume() = default;

    /// A music program plays, and has a volume of its own.
    virtual bool isPlaying() const = 0;
    /// Vebo plays music by itself, as loud as everything else.
    virtual bool isPlayingCatalog() const = 0;

    /// From 0 to 100; nothing when the program doesn't tell.
    virtual std::optional<int> volume() const = 0;
    virtual void setVolume(int volume) = 0;
    /// The volume is the user's again.
    virtual void release() {}
};

/// Turns other sound down while Vebo listens, thinks or speaks: the music alone if there is any,
/// else everything.
class AudioDucker {
public:
    AudioDucker(Clock &clock, OutputVolume &output, MusicVolume &music);
    ~AudioDucker() { restoreNow(); }

    /// What Vebo does, and whether something else can be heard: see MicUsageMonitor.
    struct Moment {
        bool isListening = false;
        bool isThinking = false;
        bool isSpeaking = false;
        bool mediaAloud = false;
    };
    void update(const Moment &now);

    /// Gives every volume back at once, for when the user sets one, or at the end of the program.
    void restoreNow();

private:
    Clock &clock_;
    MusicVolume &player_;
    LoweredOutput speakers_;
    DuckedVolume music_;
    DuckedVolume output_;
    DelayedCall restoring_;
};

} // namespace vebo
