/*
 * Keeps favourites and play counts in memory, copies them into tracks on request and writes the
 * whole record to music.json at each change.
 */
#include "skills/music/listening_history.h"

#include "base/vebo_files.h"

namespace vebo {

static QString file() {
    return VeboFiles::path("music.json");
}

ListeningHistory::ListeningHistory()
    : kept_(VeboFiles::loadAs<Kept>(file())) {
    // The file may list them in any order, but the binary searches below need them sorted.
    kept_.favorites.sort();
}

void ListeningHistory::annotate(Tracks &tracks) const {
    for (LibraryTrack &track : tracks) {
        track.plays = int(std::min<qint64>(kept_.plays.value(track.id), INT_MAX));
        track.favorited = std::ranges::binary_search(kept_.favorites, track.id);
    }
}

Result<> ListeningHistory::setFavorite(const QString &id, bool isFavorite) {
    // Changed in a copy, so that a failed save leaves memory as it was.
    Kept changed = kept_;
    changed.favorites.removeAll(id);
    if (isFavorite)
        changed.favorites.insert(std::ranges::lower_bound(changed.favorites, id), id);
    TRY(VeboFiles::save(changed, file()));
    kept_ = changed;
    return {};
}

Result<> ListeningHistory::countPlay(const QString &id) {
    ++kept_.plays[id];
    return VeboFiles::save(kept_, file());
}

} // namespace vebo
