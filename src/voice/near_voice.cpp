#include "voice/near_voice.h"

namespace vebo {

namespace {

/// Somebody who talks to Vebo is closer than everybody else: that makes about 10 decibels.
constexpr float farQuieter = 0.35F;
constexpr float talk = 0.004F;
/// Between the loud sounds of one voice.
constexpr std::chrono::milliseconds longestDip{120};

} // namespace

bool NearVoice::hear(const AudioBuffer &sound) {
    latest_.append(sound);
    levels_.push_back(level(sound));
    while (soundLength(latest_.length) > onset) {
        latest_.takeFirst();
        loudest_ = std::max(loudest_, levels_.front());
        levels_.pop_front();
    }
    const float now = levels_.empty() ? 0 : levels_.back();
    peak_ = std::max(peak_, now);
    quietFor_ = now > peak_ * farQuieter ? std::chrono::milliseconds()
                                         : quietFor_ + soundLength(sound.size());
    const bool isNearer = loudest_ > talk && now * farQuieter > loudest_;
    if (isNearer) {
        loudest_ = 0; // from now on, of this voice
        std::ranges::fill(levels_, 0.0F);
    }
    return isNearer;
}

AudioBuffer NearVoice::sound() const {
    if (latest_.pieces.isEmpty() || quietFor_ <= longestDip)
        return latest_.pieces.value(latest_.pieces.size() - 1);
    return AudioBuffer(latest_.pieces.last().size());
}

} // namespace vebo
