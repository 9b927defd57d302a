#pragma once

#include <QObject>

#include "base/clock.h"
#include "base/error.h"
#include "model/deeds/deed_outcome.h"
#include "model/deeds/values.h"
#include "model/music_actions.h"
#include "model/notch/toast.h"

namespace vebo {

class MusicPlayer;
class SkillIO;

/// Shows on the notch what plays, and takes its buttons and the spoken media keys to the player.
class MusicControls : public QObject, public MusicActions {
public:
    MusicControls(SkillIO &io, MusicPlayer &player);

    /// For a key that was asked for in words, while there is a track.
    Task<DeedOutcome> press(MediaKey key);

    void playPause() override;
    void next() override;
    void previous() override;
    void seek(double seconds) override;

private:
    void showMusicBanner(const QString &text);
    Task<DeedOutcome> carryOut(Task<Result<>> order, std::optional<Toast> success = {});

    SkillIO &io_;
    MusicPlayer &player_;
    DelayedCall bannerEnd_;
    TaskGroup orders_;
};

} // namespace vebo
