#include "voice/audio_ducker.h"

#include <cmath>

namespace vebo {

AudioDucker::AudioDucker(Clock &clock, OutputVolume &output, MusicVolume &music)
    : clock_(clock)
    , player_(music)
    , speakers_(clock, output)
    , music_(clock,
             {.volume = [&] { return music.volume(); },
              .setVolume = [&](double volume) { music.setVolume(qRound(volume)); },
              .inaudible = 0,
              .lowered = [](double volume) { return std::floor(std::max(volume * 0.2, 4.0)); },
              .release = [&] { music.release(); },
              .rounding = 2})
    , output_(clock, {.volume = [this] { return speakers_.volume(); },
                      .setVolume = [this](double volume) { speakers_.setVolume(volume); },
                      .inaudible = 0.05,
                      .lowered = [](double volume) { return volume * 0.3; },
                      .begin = std::bind_front(&LoweredOutput::begin, &speakers_),
                      .release = [this] { speakers_.end(); },
                      .rounding = 0.005}) {}

void AudioDucker::update(const Moment &now) {
    if (now.isSpeaking) // and is to be heard
        output_.restore();
    const bool isActive = now.isListening || now.isThinking || now.isSpeaking;
    const bool lowersMusic = isActive && player_.isPlaying();
    const bool lowersOutput = now.isListening && !now.isSpeaking && !lowersMusic &&
                              (now.mediaAloud || player_.isPlayingCatalog());
    if (!lowersOutput && !lowersMusic && !(isActive && music_.isLowered())) {
        // Another question may well follow, and the sound must not go up and down between them.
        if (!restoring_)
            restoring_ = clock_.after(900ms, [this] {
                restoring_.reset();
                music_.restore();
                output_.restore();
            });
        return;
    }
    restoring_.reset();
    if (lowersMusic)
        music_.lower();
    if (lowersOutput)
        output_.lower();
    else
        output_.restore();
}

void AudioDucker::restoreNow() {
    restoring_.reset();
    music_.restoreAtOnce();
    output_.restoreAtOnce();
}

} // namespace vebo
