#pragma once

#include <optional>

#include <QString>

#include "model/deeds/effect.h"
#include "model/deeds/reads.h"
#include "model/deeds/values.h"

/// Music, on the notch or in another player.
namespace vebo::deed {

/// A song, an artist or an album.
struct PlayMusic {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    QString what;
    bool isAlbum = false;     ///< it was called one: many songs have the name of theirs
    bool isOnlyOwned = false; ///< it is never looked for outside the library
    bool operator==(const PlayMusic &) const = default;
};
/// A mix of the user's library, of any mood when none was named.
struct PlayMix {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    std::optional<MusicMood> mood;
    bool isOfFavorites = false; ///< only what the user has marked
    bool operator==(const PlayMix &) const = default;
};
struct Music {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    MusicAction action;
    bool operator==(const Music &) const = default;
};
struct Media {
    static constexpr Reads reads = Reads::nothing;
    static constexpr Effect effect = Effect::reversible;
    MediaKey key;
    bool operator==(const Media &) const = default;
};

} // namespace vebo::deed
