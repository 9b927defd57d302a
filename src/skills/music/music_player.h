#pragma once

#include "platform/music_programs.h"
#include "skills/music/artwork.h"
#include "skills/music/play_queue.h"

namespace vebo {

struct Desktop;

/// The music that plays, be it another program's or Vebo's own: of the two, the one that began
/// last. When one begins, the other is paused.
class MusicPlayer {
public:
    /// `changed`: it is another track. Doesn't come while a track only runs on.
    std::function<void(const std::optional<NowPlaying> &, bool changed)> onChange;
    std::function<void(const std::optional<QImage> &, const std::optional<QColor> &)> onArtwork;

    MusicPlayer(Clock &clock, Desktop &desktop);

    void start();

    const std::optional<NowPlaying> &now() const { return now_; }
    bool hasTrack() const { return now_.has_value(); }
    bool isPlaying() const { return now_ && now_->playing; }
    /// The track is one that Vebo plays by itself.
    bool catalogActive() const { return queue_.now() && (ownBeganLast_ || !other_); }
    /// The path of the track's file; empty for a stream.
    QString file() const;
    /// Whether this program, as AudioUse names it, plays a song now. Many also play films.
    bool playsASong(const QString &program) const;

    PlayQueue &queue() { return queue_; }

    /// For the track's player. A failure has a message only where it isn't the player's fault.
    Task<Result<>> command(MediaKey key);
    Task<Result<>> seek(double seconds);
    /// Whether a media key is for the track. While that is paused a film may play, and be meant.
    bool getsKey(MediaKey key) const;

    /// The other program's, as in MusicPrograms. Vebo's own playback has none.
    std::optional<int> volume() const;
    void setVolume(int volume);
    void releaseVolume();

private:
    void ownChanged();
    void otherChanged(const std::optional<ProgramTrack> &track);
    std::optional<NowPlaying> current() const;
    void publish();
    Task<> showArtwork(Artwork::Source source);

    Clock &clock_;
    Desktop &desktop_;
    PlayQueue queue_;
    std::optional<ProgramTrack> other_;
    QDateTime otherToldAt_;
    bool ownPlays_ = false;
    bool ownBeganLast_ = false;
    std::optional<NowPlaying> now_;
    Artwork artwork_{clock_};
    Artwork::Source shownArtwork_;
    TaskSlot loadingArtwork_;
    TaskGroup pausing_;
};

} // namespace vebo
