#pragma once

#include <QDateTime>

#include "base/observable.h"

namespace vebo {

/// The current track of the music player.
struct NowPlaying {
    Q_GADGET
    Q_PROPERTY(QString line READ line)

public:
    QString id;
    VEBO_SHOWN(QString, title)
    VEBO_SHOWN(QString, artist)
    VEBO_SHOWN(QString, album)
    VEBO_SHOWN(bool, playing)
    VEBO_SHOWN(double, duration) ///< seconds; 0 for a radio station
    double position = 0;         ///< seconds, at positionTime
    QDateTime positionTime;

    bool operator==(const NowPlaying &) const = default;

    QString line() const { return artist.isEmpty() ? title : title + " · " + artist; }

    /// Where it is at that moment, in seconds.
    double elapsed(const QDateTime &now) const {
        const double since = playing ? double(positionTime.msecsTo(now)) / 1000 : 0;
        const double place = std::max(position + since, 0.0);
        return duration > 0 ? std::min(place, duration) : place;
    }
};

} // namespace vebo
