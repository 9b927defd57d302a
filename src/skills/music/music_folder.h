#pragma once

#include <QStringList>

#include "base/error.h"

/// The folder in which the user keeps music. What walks or copies belongs in another thread.
namespace vebo::MusicFolder {

/// The desktop's, or ~/Music where none is set. It need not exist.
QString ofUser();

bool isSong(const QString &path);

/// The paths of all in the folder and below it, sorted.
QStringList songs(const QString &folder);
QStringList playlists(const QString &folder);

/// Copies a song into the folder, unless it lies there already, and gives its path there.
Result<QString> add(const QString &folder, const QString &song);

} // namespace vebo::MusicFolder
