#pragma once

#include <QDateTime>

namespace vebo {

/// The current track of the music player.
struct NowPlaying {
    QString id;
    QString title;
    QString artist;
    QString album;
    bool playing = false;
    double duration = 0; ///< seconds
    double position = 0; ///< seconds, at positionTime
    QDateTime positionTime;

    bool operator==(const NowPlaying &) const = default;

    QString line() const { return artist.isEmpty() ? title : title + " · " + artist; }
};

} // namespace vebo
