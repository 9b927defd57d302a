#pragma once

#include <optional>

#include <QString>

#include "model/deeds/deed_case.h"
#include "model/deeds/values.h"

/// Music, on the notch or in another player.
namespace vebo::deed {

/// A song, an artist or an album.
struct PlayMusic {
    VEBO_DEED(PlayMusic, nothing, sending)
    QString what;
    bool isAlbum = false;     ///< it was called one: many songs have the name of theirs
    bool isOnlyOwned = false; ///< it is never looked for outside the library
};
/// A mix of the user's library, of any mood when none was named.
struct PlayMix {
    VEBO_DEED(PlayMix, nothing, reversible)
    std::optional<MusicMood> mood;
    bool isOfFavorites = false; ///< only what the user has marked
};
struct Music {
    VEBO_DEED(Music, nothing, reversible)
    MusicAction action;
};
struct Media {
    VEBO_DEED(Media, nothing, reversible)
    MediaKey key;
};

} // namespace vebo::deed
