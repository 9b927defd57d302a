#pragma once

#include <QStringList>

#include "base/error.h"

namespace vebo {

/// An M3U file, as other players read and write them.
struct LibraryPlaylist {
    QString id; ///< its path
    QString name;
};

/// All of it waits for the disk, and so belongs in another thread.
namespace Playlists {

QList<LibraryPlaylist> all(const QString &folder);
/// The one whose name was said, at least as well as the threshold (0 to 1) asks.
std::optional<LibraryPlaylist> find(const QString &folder, const QString &spoken, double threshold);

/// The paths of its songs. Streams and whatever else it names are left out.
QStringList songs(const LibraryPlaylist &playlist);

/// Never takes the place of another: a name that is taken gets a number.
Result<LibraryPlaylist> create(const QString &folder, const QString &name,
                               const QStringList &songs);
/// A failure leaves the playlist as it was.
Result<> append(const LibraryPlaylist &playlist, const QString &song);

} // namespace Playlists
} // namespace vebo
