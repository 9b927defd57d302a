#include "voice/near_voice.h"

namespace vebo {

namespace {

/// Somebody who talks to Vebo is closer than everybody else together. Over three pieces of sound,
/// as single ones vary too much, that makes more than 4 decibels; and what is 7 below the nearest
/// voice isn't that.
constexpr float farther = 0.6F;
constexpr float far = 0.45F;
constexpr qsizetype fewPieces = 3;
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
    const auto few = std::min<qsizetype>(std::ssize(levels_), fewPieces);
    const float now = std::reduce(levels_.end() - few, levels_.end()) / fewPieces;
    peak_ = std::max(peak_, now);
    quietFor_ =
        now > peak_ * far ? std::chrono::milliseconds() : quietFor_ + soundLength(sound.size());
    const bool isNearer = loudest_ > talk && now * farther > loudest_;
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
