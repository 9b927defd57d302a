/*
 * Picks title and symbol for a media key: Italian has one title for play, pause and their toggle,
 * where English tells them apart.
 */
#pragma once

#include "base/text.h"
#include "model/deeds/values.h"
#include "model/notch/toast.h"

namespace vebo {

/// What is shown when a media key has done its work.
inline Toast mediaToast(MediaKey key) {
    // Nothing is returned after the switch, so a new MediaKey needs its own case here.
    switch (key) {
    case MediaKey::playPause:
        return {localized("Play / Pausa", "Play / Pause"), "playpause.fill"};
    case MediaKey::play:
        return {localized("Play / Pausa", "Playing"), "playpause.fill"};
    case MediaKey::pause:
        return {localized("Play / Pausa", "Paused"), "playpause.fill"};
    case MediaKey::next:
        return {localized("Prossima", "Next"), "forward.fill"};
    case MediaKey::previous:
        return {localized("Precedente", "Previous"), "backward.end.fill"};
    case MediaKey::restart:
        return {localized("Da capo", "From the start"), "backward.end.fill"};
    }
}

} // namespace vebo
