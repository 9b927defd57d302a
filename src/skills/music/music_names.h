#pragma once

#include <QSet>

#include "skills/music/library_track.h"

namespace vebo {

/// What the library's music is called, to tell at once whether words name any of it.
class MusicNames {
public:
    MusicNames() = default;
    explicit MusicNames(const Tracks &tracks);

    /// A song, an artist, an album or a genre.
    bool hasMusic(const QString &said) const;

private:
    QSet<QString> names_; ///< as `key` makes them
};

} // namespace vebo
