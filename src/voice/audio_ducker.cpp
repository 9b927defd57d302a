#include "voice/audio_ducker.h"

#include <cmath>

namespace vebo {

AudioDucker::AudioDucker(Clock &clock, OutputVolume &output, MusicVolume &music)
    : clock_(clock)
    , player_(music)
    , music_(clock,
             {.volume = [&] { return music.volume(); },
              .setVolume = [&](double volume) { music.setVolume(qRound(volume)); },
              .inaudible = 0,
              .lowered = [](double volume) { return std::floor(std::max(volume * 0.2, 4.0)); },
              .release = [&] { music.release(); }})
    , output_(clock, {.volume = [&] { return output.volume(); },
                      .setVolume = [&](double volume) { output.setVolume(volume); },
                      .inaudible = 0.05,
                      .lowered = [](double volume) { return volume * 0.3; }}) {}

void AudioDucker::update(bool listening, bool busy, bool mediaAloud) {
    const bool isActive = listening || busy;
    const bool lowersMusic = isActive && player_.isPlaying();
    const bool lowersOutput =
        listening && !lowersMusic && (mediaAloud || player_.isPlayingCatalog());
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
