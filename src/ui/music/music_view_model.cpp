/*
 * Turns the track into what its view shows and counts the seconds without the model's help.
 * refresh() shows the track's own position or that of a held slider, and while the track plays it
 * books its next run. drag() only moves the shown progress; release() asks for the seek.
 */
#include "ui/music/music_view_model.h"

#include "base/text.h"
#include "ui/kit/time_text.h"

namespace vebo {

static TrackProgress progressOf(double position, double duration) {
    const auto seconds = qint64(position);
    if (duration <= 0)
        return {.position = position, .elapsed = clockText(seconds)};
    // At 58.4 of 294 seconds, left is 236, shown as −3:56; minutes are rounded up, so (236 + 59) /
    // 60 gives 4 min.
    const qint64 left = std::max<qint64>(qRound64(duration) - seconds, 0);
    return {
        .position = position,
        .fraction = position / duration,
        .elapsed = clockText(seconds),
        .remaining = "−" + clockText(left),
        .minutesLeft = QString("%1 min").arg((left + 59) / 60),
    };
}

void MusicViewModel::refresh() {
    Clock &clock = model().clock();
    setTrack(model().music().nowPlaying().value_or(
        NowPlaying{.title = localized("Niente in riproduzione", "Nothing playing")}));
    const double position = track().elapsed(clock.now());
    setProgress(progressOf(dragged_.value_or(position), track().duration));
    nextSecond_.reset();
    // At 58.4 s the call comes after 600 ms, just when the shown second changes.
    if (track().playing)
        nextSecond_ = clock.after(milliseconds(1000 - qRound64(position * 1000) % 1000),
                                  [this] { refresh(); });
}

void MusicViewModel::drag(double seconds) {
    dragged_ = std::clamp(seconds, 0.0, track().duration);
    refresh();
}

void MusicViewModel::release() {
    if (const auto seconds = std::exchange(dragged_, std::nullopt))
        ask(&MusicActions::seek, *seconds);
    // The knob stays for the moment that a player takes to tell its new position.
    nextSecond_ = model().clock().after(1s, [this] { refresh(); });
}

} // namespace vebo
