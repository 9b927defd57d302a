#pragma once

#include "skills/music/library_track.h"

namespace vebo {

struct FoundTracks {
    QString name; ///< of what was found, as the library writes it
    Tracks tracks;
};

/// What the words name: one song, or all of an artist, an album or a genre. None when nothing comes
/// near. An album goes before a song of the same name when the words say so, or `isAlbum` does.
FoundTracks findTracks(const QString &query, const Tracks &library, bool isAlbum = false);

} // namespace vebo
