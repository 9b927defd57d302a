/*
 * Stands between the player and the interface. What the player reports goes through the callbacks
 * set in the constructor into the music state, the history and a short banner. Orders go the other
 * way, from buttons or spoken keys through `carryOut`, which waits for the player and turns the
 * result into a toast, a failure or a plain "ok".
 */
#include "skills/music/music_controls.h"

#include "base/text.h"
#include "model/notch/notch.h"
#include "model/skill_io.h"
#include "model/state/music_state.h"
#include "skills/media_toast.h"
#include "skills/music/music_player.h"

namespace vebo {

/// Another song shows by itself.
static std::optional<Toast> toastFor(MediaKey key) {
    const bool isAnotherSong = key == MediaKey::next || key == MediaKey::previous;
    return isAnotherSong ? std::nullopt : std::optional(mediaToast(key));
}

// The error's own message wins; without one, the sentence depends on whether the player was silent
// or refused.
static QString explain(const Error &error) {
    if (!error.message.isEmpty())
        return error.message;
    return error.code == Error::Code::timedOut
               ? localized("Il lettore musicale non risponde.", "The music player doesn't answer.")
               : localized("Il lettore musicale non lo permette.",
                           "The music player doesn't allow that.");
}

MusicControls::MusicControls(SkillIO &io, MusicPlayer &player)
    : io_(io)
    , player_(player) {
    io_.model().addActions(this);
    player_.onChange = [this](const std::optional<NowPlaying> &track, bool changed) {
        // Read before setNowPlaying replaces it. The history gets an entry when playing begins or
        // resumes, not when one song follows another without a pause.
        const auto before = io_.model().music().nowPlaying();
        if (track && track->playing && !(before && before->playing))
            io_.history().add({History::Kind::music, track->title});
        io_.model().music().setNowPlaying(track);
        if (changed && track && track->playing)
            showMusicBanner(track->line());
    };
    player_.onArtwork = [this](const auto &image, const auto &color) {
        io_.model().music().setNowPlayingArt(image);
        // White stands in where the cover has no accent or there is no cover.
        io_.model().music().setNowPlayingColor(color.value_or(Qt::white));
    };
    player_.queue().onFailure = [this](const QString &sentence) { io_.fail(sentence); };
}

void MusicControls::showMusicBanner(const QString &text) {
    io_.model().music().setMusicBanner(text);
    // Each banner stores its own end in the same member, in place of the end of the one before.
    bannerEnd_ = io_.clock().after(3500ms, [this] { io_.model().music().setMusicBanner({}); });
}

Task<DeedOutcome> MusicControls::press(MediaKey key) {
    return carryOut(player_.command(key), toastFor(key));
}

// Unlike `press`, the button passes no toast. A failure is still reported through `carryOut`.
void MusicControls::playPause() {
    orders_.start(carryOut(player_.command(MediaKey::playPause)));
}

// Nobody awaits a button's outcome, so the task is handed to `orders_`.
void MusicControls::next() {
    orders_.start(press(MediaKey::next));
}

void MusicControls::previous() {
    orders_.start(press(MediaKey::previous));
}

void MusicControls::seek(double seconds) {
    orders_.start(carryOut(player_.seek(seconds)));
}

// Gives the error's code on to the outcome, so that the caller can still tell a timeout from a
// refusal.
Task<DeedOutcome> MusicControls::carryOut(Task<Result<>> order, std::optional<Toast> success) {
    const Result<> outcome = co_await order;
    if (!outcome)
        co_return io_.failed(explain(outcome.error()), outcome.error().code);
    if (success)
        io_.model().notch().showToast(*success, 1200ms);
    co_return DeedOutcome{"ok"};
}

} // namespace vebo
