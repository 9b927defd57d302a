/*
 * Turns the playing track and its position into ready texts and numbers for display.
 */
#include "ui/music/music_content.h"

#include "base/text.h"
#include "ui/kit/time_words.h"

namespace vebo {

TrackContent trackContent(const std::optional<NowPlaying> &track) {
    // Without a track the placeholder passes through the same code as a real one, and only
    // isPresent tells them apart.
    const NowPlaying shown =
        track.value_or(NowPlaying{.title = localized("Niente in riproduzione", "Nothing playing")});
    return {
        .isPresent = track.has_value(),
        .playing = shown.playing,
        .duration = shown.duration,
        .title = shown.title,
        .artist = shown.artist,
        .album = shown.album,
        .line = shown.line(),
        .playPauseSymbol = shown.playing ? "pause.fill" : "play.fill",
        .playPause = shown.playing ? localized("Pausa", "Pause") : localized("Riproduci", "Play"),
        .previous = localized("Precedente", "Previous"),
        .next = localized("Prossima", "Next"),
        .slider = localized("Posizione nel brano", "Position in the song"),
    };
}

TrackProgress trackProgress(double position, double duration) {
    const auto seconds = qint64(position);
    // With no known length there is nothing to divide by, so just position and elapsed time are
    // set.
    if (duration <= 0)
        return {.position = position, .elapsed = TimeWords::length(seconds)};
    // Position 185.7 of 200.4 leaves 200 - 185 = 15 seconds, shown as 1 min because minutes round
    // up. A position past the end gives 0.
    const qint64 left = std::max<qint64>(qRound64(duration) - seconds, 0);
    return {
        .position = position,
        .fraction = position / duration,
        .elapsed = TimeWords::length(seconds),
        .remaining = "−" + TimeWords::length(left),
        .minutesLeft = QString("%1 min").arg((left + 59) / 60),
    };
}

} // namespace vebo
