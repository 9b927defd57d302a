#pragma once

#include "base/error.h"
#include "base/json_values.h"
#include "skills/music/library_track.h"

namespace vebo {

/// Which songs the user likes, and how often each was played. Kept in music.json; the songs' own
/// files are never written.
class ListeningHistory {
public:
    ListeningHistory();

    /// Fills in `plays` and `favorited`.
    void annotate(Tracks &tracks) const;

    Result<> setFavorite(const QString &id, bool isFavorite);
    Result<> countPlay(const QString &id);

private:
    struct Kept {
        QStringList favorites; ///< sorted
        QMap<QString, qint64> plays;

        static constexpr auto json = std::tuple(JsonMember{"favorites", &Kept::favorites},
                                                JsonMember{"plays", &Kept::plays});
    } kept_;
};

} // namespace vebo
