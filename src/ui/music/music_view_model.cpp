#include "ui/music/music_view_model.h"

#include "model/values/track_time.h"

namespace vebo {

void MusicViewModel::refresh() {
    const std::optional<NowPlaying> &now = model().music().nowPlaying();
    Clock &clock = model().clock();
    const double position = now ? elapsed(*now, clock.now()) : 0;
    setTrack(trackContent(now));
    setProgress(trackProgress(dragged_.value_or(position), track().duration));
    nextSecond_.reset();
    if (track().playing)
        nextSecond_ = clock.after(milliseconds(1000 - qRound64(position * 1000) % 1000),
                                  [this] { refresh(); });
}

void MusicViewModel::drag(double seconds) {
    dragged_ = std::clamp(seconds, 0.0, track().duration);
    refresh();
}

void MusicViewModel::release() {
    if (const auto seconds = std::exchange(dragged_, std::nullopt))
        ask(&MusicActions::seek, *seconds);
    // The knob stays for the moment that a player takes to tell its new position.
    nextSecond_ = model().clock().after(1s, [this] { refresh(); });
}

} // namespace vebo
