#pragma once

#include <QSet>

#include "skills/music/library_track.h"

namespace vebo {

/// What the library's music and playlists are called, to tell at once whether words name any of it.
class MusicNames {
public:
    MusicNames() = default;
    MusicNames(const Tracks &tracks, const QStringList &playlists);

    /// A song, an artist, an album or a genre.
    bool hasMusic(const QString &said) const { return holds(music_, said); }
    bool hasPlaylist(const QString &said) const { return holds(playlists_, said); }

private:
    static bool holds(const QSet<QString> &names, const QString &said);

    QSet<QString> music_, playlists_; ///< as `key` makes them
};

} // namespace vebo
