#pragma once

#include <deque>

#include "platform/recording.h"

namespace vebo {

/// Picks out the voice nearest to the microphone: whatever is far quieter than the loudest so far,
/// such as other people's talk and music, is made silence.
class NearVoice {
public:
    /// So much is kept of the sound before a voice, as a word may begin softly.
    static constexpr std::chrono::milliseconds onset{240};

    void start() { *this = {}; }

    /// True when a voice has begun that is far louder than all talk before: only that counts, from
    /// `opening()` on.
    bool hear(const AudioBuffer &sound);
    /// The last piece, or silence in its place.
    AudioBuffer sound() const;
    const Recording &opening() const { return latest_; }

private:
    Recording latest_; ///< as it was
    std::deque<float> levels_;
    float loudest_ = 0; ///< before that
    float peak_ = 0;
    std::chrono::milliseconds quietFor_{};
};

} // namespace vebo
