#pragma once

#include "model/music_actions.h"
#include "model/state/music_state.h"
#include "ui/kit/view_model.h"

namespace vebo {

/// How far a track has come. Without a duration there is nothing to say of what is left.
struct TrackProgress {
    Q_GADGET
    VEBO_SHOWN(double, position)
    VEBO_SHOWN(double, fraction)
    VEBO_SHOWN(QString, elapsed)     ///< "0:58"
    VEBO_SHOWN(QString, remaining)   ///< "−3:56"
    VEBO_SHOWN(QString, minutesLeft) ///< "4 min"

    bool operator==(const TrackProgress &) const = default;
};

/// Any view of the music. It counts the seconds by itself, so that the model is left in peace.
class MusicViewModel : public ViewModel {
    Q_OBJECT
    QML_ELEMENT
    VEBO_OBSERVABLE(vebo::NowPlaying, track, setTrack, {})
    VEBO_OBSERVABLE(vebo::TrackProgress, progress, setProgress, {})

public:
    Q_INVOKABLE void playPause() { ask(&MusicActions::playPause); }
    Q_INVOKABLE void next() { ask(&MusicActions::next); }
    Q_INVOKABLE void previous() { ask(&MusicActions::previous); }

    /// While the slider is held, the progress shows where it is; the song goes there at release().
    Q_INVOKABLE void drag(double seconds);
    Q_INVOKABLE void release();

private:
    ModelParts parts() const override { return {&model().music()}; }
    void refresh() override;

    std::optional<double> dragged_;
    DelayedCall nextSecond_;
};

} // namespace vebo
