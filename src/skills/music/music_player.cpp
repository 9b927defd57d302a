/*
 * Merges two sources, Vebo's own queue and another program's player, into one current track. Each
 * source reports its changes to a handler, which notes who began last, pauses the other and calls
 * `publish`. That compares the result with what was last told and passes on real changes, then
 * loads artwork if its source differs. Keys, seeking and volume go by the same choice of source,
 * `catalogActive`.
 */
#include "skills/music/music_player.h"

#include "platform/desktop.h"

namespace vebo {

/// Whether `later` is what `known` has become by itself meanwhile.
static bool onlyRanOn(NowPlaying known, const NowPlaying &later) {
    // A track at 10 s that tells 15.4 s five seconds later has run on; at 20 s somebody has moved
    // it.
    if (std::abs(known.elapsed(later.positionTime) - later.position) > 0.7)
        return false;
    // With the positions made equal, the comparison covers all the other fields, such as a pause
    // or a new title.
    known.position = later.position;
    known.positionTime = later.positionTime;
    return known == later;
}

MusicPlayer::MusicPlayer(Clock &clock, Desktop &desktop)
    : clock_(clock)
    , desktop_(desktop)
    , queue_(clock, *desktop.playback) {
    queue_.onChange = [this] { ownChanged(); };
}

void MusicPlayer::start() {
    desktop_.music->follow([this](const auto &track) { otherChanged(track); });
}

QString MusicPlayer::file() const {
    return catalogActive() ? queue_.file() : other_ ? other_->file : QString();
}

bool MusicPlayer::playsASong(const QString &program) const {
    if (!other_ || !other_->playing)
        return false;
    const bool mayBeAnything = other_->file.isEmpty() && other_->artist.isEmpty();
    // "org.example.Player" matches a player that calls itself "player", as each part between the
    // dots is compared.
    return !mayBeAnything && program.split('.').contains(other_->program, Qt::CaseInsensitive);
}

void MusicPlayer::ownChanged() {
    // Stores the new state and yields the old one. Only the step from silence to playing takes the
    // lead, so that further reports of a playing queue don't pause the other program again.
    const bool played = std::exchange(ownPlays_, queue_.now() && queue_.now()->playing);
    if (ownPlays_ && !played) {
        ownBeganLast_ = true;
        if (other_ && other_->playing)
            pausing_.start(desktop_.music->press(MediaKey::pause));
    }
    publish();
}

void MusicPlayer::otherChanged(const std::optional<ProgramTrack> &track) {
    // Must be worked out before `other_` is overwritten, as it compares the two.
    const bool begins = track && track->playing && !(other_ && other_->playing);
    other_ = track;
    otherToldAt_ = clock_.now();
    if (begins) {
        // Set before the pause, so that if the queue reports it at once, `publish` already sees
        // the other program as the current one.
        ownBeganLast_ = false;
        queue_.pause();
    }
    publish();
}

std::optional<NowPlaying> MusicPlayer::current() const {
    if (catalogActive() || !other_)
        return queue_.now();
    return NowPlaying{.id = other_->id,
                      .title = other_->title,
                      .artist = other_->artist,
                      .album = other_->album,
                      .playing = other_->playing,
                      .duration = other_->duration,
                      .position = other_->position,
                      .positionTime = otherToldAt_};
}

void MusicPlayer::publish() {
    const std::optional<NowPlaying> track = current();
    // Two tracks are told apart by id alone; if one is missing, appearing or vanishing counts as
    // the change. When this is false and there is a track, `now_` is set as well, which the next
    // line relies on.
    const bool changed = track && now_ ? track->id != now_->id : track != now_;
    if (changed || (track && !onlyRanOn(*now_, *track))) {
        now_ = track;
        onChange(now_, changed);
    }
    const Artwork::Source artwork{other_ && !catalogActive() ? other_->cover : QUrl(), file()};
    // Some players keep each song's cover in the same file.
    if (artwork != shownArtwork_ || (changed && artwork.picture.isLocalFile()))
        loadingArtwork_.start(showArtwork(shownArtwork_ = artwork));
}

Task<> MusicPlayer::showArtwork(Artwork::Source source) {
    // For local pictures the old cover stays until the new one is there.
    if (source.isRemote()) // which may take long enough for the last song's to be noticed
        onArtwork({}, {});
    const std::optional<QImage> cover = co_await artwork_.load(source);
    onArtwork(cover, cover ? Artwork::accent(*cover) : std::nullopt);
}

Task<Result<>> MusicPlayer::command(MediaKey key) {
    if (catalogActive())
        co_return queue_.press(key);
    const Result<> pressed = co_await desktop_.music->press(key);
    // One that hangs may still obey, so the key must not go to another.
    if (pressed || pressed.error().code == Error::Code::timedOut)
        co_return pressed;
    // The program refused the key, so it may go on to another one.
    co_return co_await desktop_.music->pressAnywhere(key);
}

Task<Result<>> MusicPlayer::seek(double seconds) {
    if (!catalogActive())
        return desktop_.music->seek(seconds);
    queue_.seek(seconds);
    return ready(Result<>());
}

bool MusicPlayer::getsKey(MediaKey key) const {
    const bool begins = key == MediaKey::play || key == MediaKey::playPause;
    // While paused, another program's track takes just play and playPause. Vebo's own also takes
    // next and previous, but pause would have nothing to do.
    return isPlaying() || (hasTrack() && (begins || (catalogActive() && key != MediaKey::pause)));
}

std::optional<int> MusicPlayer::volume() const {
    // Empty for Vebo's own playback, even if another program with a volume is present.
    return catalogActive() ? std::nullopt : desktop_.music->volume();
}

void MusicPlayer::setVolume(int volume) {
    desktop_.music->setVolume(std::clamp(volume, 0, 100));
}

void MusicPlayer::releaseVolume() {
    desktop_.music->releaseVolume();
}

} // namespace vebo
