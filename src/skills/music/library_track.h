#pragma once

#include <QList>
#include <QString>

namespace vebo {

struct LibraryTrack {
    QString id; ///< the path of its file
    QString name;
    QString artist;
    QString album;
    QString genre;
    int plays = 0; ///< how often Vebo has played it to its end
    bool favorited = false;
    bool isDamaged = false; ///< it is tried when it is asked for by name, but never chosen
    qint64 changedAt = 0;   ///< the file's time when its tags were read
};

using Tracks = QList<LibraryTrack>;

} // namespace vebo
