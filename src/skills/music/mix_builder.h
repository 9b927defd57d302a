#pragma once

#include "model/deeds/values.h"
#include "skills/music/library_track.h"

namespace vebo::MusicMix {

constexpr int usualCount = 30;

/// At most `count` tracks, drawn so that those of the mood's genres, favourites and much-played
/// ones come more often. Without a mood it goes by the hour; one that is asked for also keeps the
/// genres that would spoil it out. The same arguments give the same mix.
Tracks build(Tracks tracks, std::optional<MusicMood> mood, int hour, int count, quint64 seed);

} // namespace vebo::MusicMix
