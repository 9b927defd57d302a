#pragma once

#include "base/clock.h"
#include "base/error.h"
#include "model/deeds/values.h"
#include "model/values/now_playing.h"
#include "skills/music/library_track.h"

namespace vebo {

class Playback;

enum class QueuePlace { next, last };

/// The songs that Vebo plays by itself, one after the other. One that can't be played is passed
/// over.
class PlayQueue {
public:
    std::function<void()> onChange = [] {}; ///< of now()
    std::function<void(const QString &id)> onPlayed = [](const QString &) {};
    /// The music has stopped for this reason, in a sentence.
    std::function<void(const QString &)> onFailure = [](const QString &) {};

    PlayQueue(Clock &clock, Playback &playback);

    const std::optional<NowPlaying> &now() const { return now_; }
    const QString &file() const { return file_; } ///< of now()

    /// Music is about to be asked for.
    void prepare();
    /// In place of all that was there. `then` runs when the first of them sounds.
    void play(Tracks tracks, std::function<void()> then = {});
    void add(const Tracks &tracks, QueuePlace place);

    /// Fails when there is no next song.
    Result<> press(MediaKey key);
    void pause();
    void seek(double seconds);

private:
    Task<> playFrom(qsizetype index, std::function<void()> then = {});
    void ended(const Result<> &outcome);
    void clear();
    void moveTo(double seconds);

    Clock &clock_;
    Playback &playback_;
    Tracks tracks_;
    qsizetype index_ = 0;
    int starts_ = 0;
    std::optional<NowPlaying> now_;
    QString file_;
    TaskSlot starting_;
};

} // namespace vebo
