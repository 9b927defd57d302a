/*
 * Plays a list of tracks through Playback, one at a time, and keeps now_ in step with it. Starts
 * go through the starting_ slot, whether a key, a new list or the end of a song asks for them, so
 * a newer one replaces one that still waits. Playback reports back by position and by end; changes
 * to now_ finish with onChange.
 */
#include "skills/music/play_queue.h"

#include "base/text.h"
#include "platform/playback.h"

namespace vebo {

// Only `invalid` blames the song itself, and it is also the only code after which playFrom() tries
// the next one.
static QString explain(const Error &error, const QString &song) {
    switch (error.code) {
    case Error::Code::invalid:
        return localized("Non riesco a riprodurre «%1».", "I can't play “%1”.").arg(song);
    case Error::Code::notFound:
        return localized("Non trovo nessuna uscita audio.", "There's no sound output.");
    default:
        return localized("La riproduzione si è interrotta.", "Playback has broken off.");
    }
}

PlayQueue::PlayQueue(Clock &clock, Playback &playback)
    : clock_(clock)
    , playback_(playback) {
    playback_.onPosition = [this](double seconds) { moveTo(seconds); };
    playback_.onEnd = [this](const Result<> &outcome) { ended(outcome); };
}

void PlayQueue::prepare() {
    playback_.prepare();
}

void PlayQueue::play(Tracks tracks, std::function<void()> then) {
    tracks_ = std::move(tracks);
    starting_.start(playFrom(0, std::move(then)));
}

void PlayQueue::add(const Tracks &tracks, QueuePlace place) {
    // With index_ at 2 of 5 songs, `next` cuts after the third. The new songs always land behind
    // the current one, so index_ stays right.
    const qsizetype before = place == QueuePlace::next ? index_ + 1 : tracks_.size();
    tracks_ = tracks_.mid(0, before) + tracks + tracks_.mid(before);
}

Task<> PlayQueue::playFrom(qsizetype index, std::function<void()> then) {
    QString trouble;
    // Nothing is added to index_: the song that failed is removed, and the next slides into its
    // place. If B fails in A, B, C, then C is tried at index 1.
    for (index_ = index; index_ < tracks_.size(); tracks_.removeAt(index_)) {
        // A copy, since add() may rebuild the list while playback is awaited.
        const LibraryTrack track = tracks_[index_];
        const Result<double> duration = co_await playback_.play(track.id);
        if (duration) {
            file_ = track.id;
            // The id counts starts and not songs, so the same song played again is told apart from
            // before.
            now_ = NowPlaying{.id = QString::number(++starts_),
                              .title = track.name,
                              .artist = track.artist,
                              .album = track.album,
                              .playing = true,
                              .duration = std::max(*duration, 0.0)};
            moveTo(0);
            if (then)
                then();
            co_return;
        }
        trouble = explain(duration.error(), track.name);
        // Other errors, such as a missing sound output, aren't the song's own, so the rest of the
        // list isn't tried.
        if (duration.error().code != Error::Code::invalid)
            break;
    }
    // Reached when the list has run out or playback broke. The failure is told only if the last
    // attempt left one; a normal end is silent.
    clear();
    if (!trouble.isEmpty())
        onFailure(trouble);
}

void PlayQueue::ended(const Result<> &outcome) {
    if (outcome) {
        // Must come before the next start, which moves index_ away from the song that has just
        // ended.
        onPlayed(tracks_.value(index_).id);
        return starting_.start(playFrom(index_ + 1));
    }
    // Put into words first, as clear() empties the list that the name comes from.
    const QString trouble = explain(outcome.error(), tracks_.value(index_).name);
    starting_.stop();
    clear();
    onFailure(trouble);
}

void PlayQueue::clear() {
    playback_.stop();
    tracks_.clear();
    now_.reset();
    onChange();
}

Result<> PlayQueue::press(MediaKey key) {
    // Asking for more at the last song fails but lets it play on. Without a current song every key
    // fails.
    if (!now_ || (key == MediaKey::next && index_ + 1 >= tracks_.size()))
        return failure(Error::Code::unavailable,
                       localized("Non ci sono altri brani.", "There are no more songs."));
    if (key == MediaKey::next) {
        starting_.start(playFrom(index_ + 1));
    } else if (key == MediaKey::previous && index_ > 0) {
        // On the first song there is nothing before it, so the same key falls through and starts
        // it again.
        starting_.start(playFrom(index_ - 1));
    } else if (key == MediaKey::previous || key == MediaKey::restart) {
        seek(0);
    } else if (key == MediaKey::pause || (key == MediaKey::playPause && now_->playing)) {
        pause();
    } else if (!now_->playing) {
        playback_.resume(now_->position);
        now_->playing = true;
        moveTo(now_->position);
    }
    return {};
}

void PlayQueue::pause() {
    if (!now_ || !now_->playing)
        return;
    playback_.pause();
    // Asked while the song still counts as playing, and before moveTo() writes a new position and
    // time over the ones it is worked out from.
    const double position = now_->elapsed(clock_.now());
    now_->playing = false;
    moveTo(position);
}

void PlayQueue::seek(double seconds) {
    playback_.seek(seconds);
    moveTo(seconds);
}

void PlayQueue::moveTo(double seconds) {
    if (!now_)
        return;
    // Position and time are set together, as elapsed() needs to know when the position was true.
    now_->position = seconds;
    now_->positionTime = clock_.now();
    onChange();
}

} // namespace vebo
