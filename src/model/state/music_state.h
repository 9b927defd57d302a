#pragma once

#include <QColor>
#include <QImage>

#include "model/state/model_part.h"
#include "model/values/now_playing.h"

namespace vebo {

/// What plays, for the music page and the closed notch.
class MusicState : public ModelPart {
    Q_OBJECT

    VEBO_OBSERVABLE_AS(QVariant, std::optional<NowPlaying>, nowPlaying, setNowPlaying, {})
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QImage>, nowPlayingArt, setNowPlayingArt, {})
    VEBO_OBSERVABLE(QColor, nowPlayingColor, setNowPlayingColor, Qt::white)
    VEBO_OBSERVABLE_AS(QVariant, std::optional<QString>, musicBanner, setMusicBanner, {})
};

} // namespace vebo
