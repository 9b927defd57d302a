#pragma once

#include <QtQmlIntegration>

#include "model/values/now_playing.h"

namespace vebo {

/// What the views of the music say of the track, and what their controls are called.
struct TrackContent {
    Q_GADGET
    QML_VALUE_TYPE(trackContent)
    Q_PROPERTY(bool isPresent MEMBER isPresent)
    Q_PROPERTY(bool playing MEMBER playing)
    Q_PROPERTY(double duration MEMBER duration)
    Q_PROPERTY(QString title MEMBER title)
    Q_PROPERTY(QString artist MEMBER artist)
    Q_PROPERTY(QString album MEMBER album)
    Q_PROPERTY(QString line MEMBER line)
    Q_PROPERTY(QString playPauseSymbol MEMBER playPauseSymbol)
    Q_PROPERTY(QString playPause MEMBER playPause)
    Q_PROPERTY(QString previous MEMBER previous)
    Q_PROPERTY(QString next MEMBER next)
    Q_PROPERTY(QString slider MEMBER slider)

public:
    bool isPresent = false;
    bool playing = false;
    double duration = 0; ///< 0 for a radio station
    QString title, artist, album, line;
    QString playPauseSymbol;
    QString playPause, previous, next, slider;

    bool operator==(const TrackContent &) const = default;
};

/// How far it has come. Without a duration there is nothing to say of what is left.
struct TrackProgress {
    Q_GADGET
    QML_VALUE_TYPE(trackProgress)
    Q_PROPERTY(double position MEMBER position)
    Q_PROPERTY(double fraction MEMBER fraction)
    Q_PROPERTY(QString elapsed MEMBER elapsed)
    Q_PROPERTY(QString remaining MEMBER remaining)
    Q_PROPERTY(QString minutesLeft MEMBER minutesLeft)

public:
    double position = 0;
    double fraction = 0;
    QString elapsed;     ///< "0:58"
    QString remaining;   ///< "−3:56"
    QString minutesLeft; ///< "4 min"

    bool operator==(const TrackProgress &) const = default;
};

TrackContent trackContent(const std::optional<NowPlaying> &track);
TrackProgress trackProgress(double position, double duration);

} // namespace vebo
