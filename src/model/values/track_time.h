#pragma once

#include "model/values/now_playing.h"

namespace vebo {

/// Where the track is at that moment, in seconds.
inline double elapsed(const NowPlaying &track, const QDateTime &now) {
    const double since = track.playing ? double(track.positionTime.msecsTo(now)) / 1000 : 0;
    const double position = std::max(track.position + since, 0.0);
    return track.duration > 0 ? std::min(position, track.duration) : position;
}

} // namespace vebo
