#pragma once

#include <QtQmlIntegration>

#include "model/values/now_playing.h"
#include "ui/kit/shown.h"

namespace vebo {

/// What the views of the music say of the track, and what their controls are called.
struct TrackContent {
    Q_GADGET
    QML_VALUE_TYPE(trackContent)
    VEBO_SHOWN(bool, isPresent)
    VEBO_SHOWN(bool, playing)
    VEBO_SHOWN(double, duration) ///< 0 for a radio station
    VEBO_SHOWN(QString, title)
    VEBO_SHOWN(QString, artist)
    VEBO_SHOWN(QString, album)
    VEBO_SHOWN(QString, line)
    VEBO_SHOWN(QString, playPauseSymbol)
    VEBO_SHOWN(QString, playPause)
    VEBO_SHOWN(QString, previous)
    VEBO_SHOWN(QString, next)
    VEBO_SHOWN(QString, slider)

    bool operator==(const TrackContent &) const = default;
};

/// How far it has come. Without a duration there is nothing to say of what is left.
struct TrackProgress {
    Q_GADGET
    QML_VALUE_TYPE(trackProgress)
    VEBO_SHOWN(double, position)
    VEBO_SHOWN(double, fraction)
    VEBO_SHOWN(QString, elapsed)     ///< "0:58"
    VEBO_SHOWN(QString, remaining)   ///< "−3:56"
    VEBO_SHOWN(QString, minutesLeft) ///< "4 min"

    bool operator==(const TrackProgress &) const = default;
};

TrackContent trackContent(const std::optional<NowPlaying> &track);
TrackProgress trackProgress(double position, double duration);

} // namespace vebo
