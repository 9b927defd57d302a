#pragma once

namespace vebo {

/// What the controls of the music ask for, whichever player has the track.
class MusicActions {
public:
    virtual ~MusicActions() = default;

    virtual void playPause() = 0;
    virtual void next() = 0;
    virtual void previous() = 0;
    virtual void seek(double seconds) = 0;
};

} // namespace vebo
