#pragma once

#include <QHash>
#include <QSet>

#include "base/error.h"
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
    Result<> save(const QSet<QString> &favorites) const;

    QSet<QString> favorites_;
    QHash<QString, int> plays_;
};

} // namespace vebo
